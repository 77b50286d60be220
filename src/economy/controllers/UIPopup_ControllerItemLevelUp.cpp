#include "economy/controllers/UIPopup_ControllerItemLevelUp.h"

#include "app/popups/Notice.h"
#include "app/widgets/CountdownText.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "economy/controllers/UIUnit_ControllerItem.h"
#include "economy/controllers/WaitingPrice.h"
#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

REGISTER(UIPopup_ControllerItemLevelUp, "P_ControllerItemLevelUp_canvas");

void UIPopup_ControllerItemLevelUp::Open(Then<> changed, Equipment::Item item)
{
    OpenPopup(&UIPopup_ControllerItemLevelUp::SetData, std::move(changed), std::move(item));
}

void UIPopup_ControllerItemLevelUp::SetData(Then<> changed, Equipment::Item item)
{
    onConfirm = std::move(changed);
    m_itemData = std::move(item);
    m_unitItem->SetData(*m_itemData);
    m_txtLevel->text = Equipment::LevelText(m_itemData->Level());
    m_txtLevelUp->text = Equipment::LevelText(m_itemData->Level() + 1);

    const bool isRunning = !DateTimeExts::IsTimePassed(m_itemData->LevelUpTime());
    m_objLevelUpInfo->SetActive(!isRunning);
    m_objLevelUpNowInfo->SetActive(isRunning);
    if (isRunning)
        ShowFinish();
    else
        ShowStart();
}

void UIPopup_ControllerItemLevelUp::ShowStart()
{
    m_rectPopup->SetHeight(POPUPSHORTSIZE);
    m_txtTitle->text = FormatTag("System.Corvane.Controller.PopUp.Title.ControllerLvUp.Name");
    m_txtLevelUpTime->text = DateTimeExts::GetCommonRemainTime(TimeSpan::OfMinutes(m_itemData->GetLevelUpTimeMinute()));
    const int32_t currency = m_itemData->GetLevelUpCurrencyIndex();
    const float price = m_itemData->GetLevelUpCurrencyValue();
    Equipment::ShowDecimalPrice(*m_unitCurrency, currency, price);
    m_objLevelUpBtnCover->SetActive(!Equipment::CanPay(currency, price));
}

void UIPopup_ControllerItemLevelUp::ShowFinish()
{
    m_rectPopup->SetHeight(POPUPLONGSIZE);
    m_txtTitle->text = FormatTag("System.Corvane.Controller.PopUp.Title.LevelUpForceComplete.Name");
    CountdownText::StartUntil(m_txtLevelUpRemainTime, m_itemData->LevelUpTime(), CountdownText::CommonWords,
                              {this, [this] { OnFinished(); }});
    const WaitingPrice price = PriceToFinish();
    price.Show(*m_unitLevelUpNowCurrency);

    // The price falls while the popup is open, so the whole of it is tested only on the press.
    m_objLevelUpNowBtnCover->SetActive(!Equipment::CanPay(price.currency, price.each));
}

WaitingPrice UIPopup_ControllerItemLevelUp::PriceToFinish() const
{
    return {m_itemData->GetLevelUpNowCurrencyIndex(), m_itemData->GetLevelUpNowCurrencyValue(),
            m_itemData->LevelUpTime()};
}

void UIPopup_ControllerItemLevelUp::SendControllerLevelUp()
{
    if (Equipment::CheckPrice(m_itemData->GetLevelUpCurrencyIndex(), m_itemData->GetLevelUpCurrencyValue(),
                              "System.Corvane.Controller.TimeNotice.LevelUp.04.Name"))
        NetworkManager::WEB<ControllerCalls>()->SendControllerLevelUp(m_itemData->AssetID(), m_itemData->Level() + 1,
                                                                      ThenIfHere{this, [this] { OnAnswered(); }});
}

void UIPopup_ControllerItemLevelUp::SendControllerLevelUpEndNow()
{
    if (DateTimeExts::IsTimePassed(m_itemData->LevelUpTime()))
        return OnFinished();
    const WaitingPrice price = PriceToFinish();
    if (Equipment::CheckPrice(price.currency, price.Amount(), "System.Corvane.Controller.TimeNotice.LevelUp.03.Name"))
        m_finish = NetworkManager::WEB<ControllerCalls>()->SendControllerLevelUpEndNow(
            m_itemData->AssetID(), ThenIfHere{this, [this] { OnAnswered(); }});
}

void UIPopup_ControllerItemLevelUp::OnFinished()
{
    // Whoever has just paid is told by the answer, which also closes the popup.
    if (m_finish.IsPending())
        return;
    Close();
    Notice("System.Corvane.Controller.TimeNotice.LevelUp.01.Name");
}

void UIPopup_ControllerItemLevelUp::OnAnswered()
{
    Close();
    onConfirm();
}
