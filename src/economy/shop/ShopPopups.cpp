#include "economy/shop/ShopPopups.h"

#include "app/popups/Notice.h"
#include "app/ui/UIManager.h"
#include "app/widgets/CountdownText.h"
#include "core/ids/goods.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/purchase/VyrIAPManager.h"
#include "economy/shop/UIUnit_ShopPrice.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"

#include <cmath>

REGISTER(UIPopup_PossesionCash, "P_PossesionCash_canvas");
REGISTER(UIPopup_ControllerBuy, "P_ControllerBuy_canvas");
REGISTER(UIPopup_StorekitBuying, "P_StorekitBuying_canvas");

void UIPopup_PossesionCash::Initialize()
{
    PopupBase::Initialize();
    const auto show = [](UIUnit_Currency_canvas* unit, CurrencyType currency, CurrencyType part) {
        unit->SetIcon(static_cast<int32_t>(currency));
        unit->SetAmount(CurrencyManager::Instance()->GetString(part));
    };
    show(m_dia, CurrencyType::DIA, CurrencyType::DIA_notFree);
    show(m_freeDia, CurrencyType::DIA, CurrencyType::DIA_free);
    show(m_blackDia, CurrencyType::BLACK_DIA, CurrencyType::BLACK_DIA_notFree);
    show(m_freeBlackDia, CurrencyType::BLACK_DIA, CurrencyType::BLACK_DIA_free);
}

void UIPopup_ControllerBuy::OnFrame()
{
    m_secondsLeft -= Clock::UnscaledDelta();
}

void UIPopup_ControllerBuy::OnClickBuy()
{
    Close();
    m_onClickBuy();
}

void UIPopup_StorekitBuying::OnClickBuy()
{
    Close();
    MyInfo::IAPManager()->CheckIAPPurchase(m_ItemRegInfo, [name = m_ItemRegInfo.itemName] {
        UIManager::Instance->OpenSystemTimeNotice(FormatTag("System.shop.BuyingCompletedNotification.Name", name), 2);
    });
}

// --- Nothing calls these yet ---

void UIPopup_ControllerBuy::SetData(Offer offer)
{
    m_onClickBuy = std::move(offer.buy);
    m_unitPrice->SetPrice(offer.currencyIcon, std::move(offer.price));
    m_secondsLeft = TableData::ConfigTable::ControllerBoxBuyTimeSec();
    const auto words = [](int64_t seconds) {
        return FormatTag("System.Corvane.Shop.ControllerBox.BuyInfo.Remain.Value.Name", seconds / 60, seconds % 60);
    };
    CountdownText::Start(m_remainTime, [this] { return static_cast<int64_t>(std::ceil(m_secondsLeft)); }, words,
                         {this, [this] { OnTimerEnd(); }});
}

void UIPopup_ControllerBuy::OnTimerEnd()
{
    Close();
    Notice("System.Corvane.Shop.ControllerBox.BuyInfo.TimeNotice.Cancel.01.Name");
}

void UIPopup_StorekitBuying::Set(VYRIAP::ItemRegInfo info, std::string dispAmount)
{
    m_ItemRegInfo = std::move(info);
    m_txtItemName->text = m_ItemRegInfo.itemName;
    m_txtPriceValue->text = std::move(dispAmount);
}
