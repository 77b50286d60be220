#include "economy/gacha/UIPopup_GachaSummon.h"

#include "core/ids/goods.h"
#include "core/text/StringFormatter.h"
#include "data/model/shop/GachaData.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/currency/NeedCurrencyController.h"
#include "economy/gacha/GachaPriceLabel.h"
#include "economy/gacha/UIPopup_GachaIntro.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/GachaDraw.h"
#include "net/web/calls/ItemCalls.h"
#include "platform/MarketingSDK.h"

REGISTER(UIPopup_GachaSummon, "P_GachaSummon_canvas");

void UIPopup_GachaSummon::SetData(std::shared_ptr<GachaData> gacha)
{
    m_gachaData = std::move(gacha);
    const int32_t slot = m_gachaData->ButtonIndex;
    const GachaPriceLabel label{m_gachaData->Category[slot], m_gachaData->PriceIndex[slot],
                                m_gachaData->PriceValue[slot]};
    label.Show(*m_txtButtonName, *m_unitCurrency);
    m_unitMyCurrency->SetIcon(label.currencyCode);
    m_unitMyCurrency->SetAmount(CurrencyManager::Instance()->GetString(static_cast<CurrencyType>(label.currencyCode)));
    m_objBtnCover->SetActive(!CanPay());
}

bool UIPopup_GachaSummon::CanPay() const
{
    const int32_t slot = m_gachaData->ButtonIndex;
    return CurrencyManager::Instance()->CheckNeedCurrency(m_gachaData->PriceIndex[slot], m_gachaData->PriceValue[slot]);
}

void UIPopup_GachaSummon::OnClickClose()
{
    if (!m_drawing.IsPending())
        Close();
}

void UIPopup_GachaSummon::OnClickOk()
{
    if (!m_gachaData || m_drawing.IsPending())
        return;
    if (CanPay())
        return SendGachaPlay();
    NeedCurrencyController::OpenNeedCurrencyPopup(m_gachaData->PriceIndex[m_gachaData->ButtonIndex],
                                                  FormatTag("System.Corvane.Common.Desc.NeedCurrency.Name"));
}

void UIPopup_GachaSummon::SendGachaPlay()
{
    const int32_t category = m_gachaData->Category[m_gachaData->ButtonIndex];
    const Then<GachaDraw> present =
        ThenIfHere{this, [this, gacha = m_gachaData](GachaDraw draw) { RecvGachaPlay(gacha, std::move(draw)); }};
    const Then<GachaDraw> drawn{this, [present](GachaDraw draw) {
                                    MarketingSDK::SendAppEvent(MarketingSDK::Event::fm_book_gacha_success);
                                    present(std::move(draw));
                                }};
    if (m_gachaData->Type() == GachaType::Normal)
        m_drawing = NetworkManager::WEB<ItemCalls>()->SendGachaplay(m_gachaData->Index(), category, drawn);
    else if (m_gachaData->Type() == GachaType::LineUp)
        m_drawing = NetworkManager::WEB<ItemCalls>()->SendGachaCustomPlay(m_gachaData->Index(), category, drawn);
}

void UIPopup_GachaSummon::RecvGachaPlay(const std::shared_ptr<GachaData>& gacha, GachaDraw draw)
{
    gacha->SetRewardList(std::move(draw.rewards));
    Close();
    UIPopup_GachaIntro::Open(gacha);
}
