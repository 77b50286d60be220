#include "economy/currency/NeedCurrencyController.h"

#include "app/ui/UIManager.h"
#include "core/text/StringFormatter.h"
#include "data/tables/items/CurrencyTable.h"
#include "engine/ui/Text.h"

REGISTER(UIPopup_NeedCurrency, "P_NeedCurrency_canvas");

void NeedCurrencyController::OpenNeedCurrencyPopup(int32_t currencyIndex, std::string message)
{
    const CurrencyProto* currency = TableData::CurrencyTable::Find(currencyIndex);
    if (!currency || currency->moveTargetListCharge.empty())
        return UIManager::Instance->OpenSystemTimeNotice(std::move(message), 2);

    const GameData::ShortCutData target(currency->moveTargetListCharge);
    OpenPopup(ClassOf<UIPopup_NeedCurrency>(), [name = currency->Name(), message, target](UIBase* element) {
        auto* popup = dynamic_cast<UIPopup_NeedCurrency*>(element);
        if (!popup)
            return;
        popup->SetTitle(FormatTag("System.Corvane.Common.PopUp.NeedCurrency.Title.Name", name));
        popup->SetMsg(message);
        popup->SetAskMsg(FormatTag("System.Corvane.Common.PopUp.NeedCurrency.Desc.Name", name));
        popup->SetButtonText(FormatTag("System.Corvane.Common.PopUp.NeedCurrency.Button.Caharge.Name", name));
        popup->SetShortcut(target);
    });
}

void UIPopup_NeedCurrency::SetTitle(std::string text)
{
    m_txtTitle->text = std::move(text);
}

void UIPopup_NeedCurrency::SetMsg(std::string text)
{
    m_txtMsg->text = std::move(text);
}

void UIPopup_NeedCurrency::SetAskMsg(std::string text)
{
    m_txtAskMsg->text = std::move(text);
}

void UIPopup_NeedCurrency::SetButtonText(std::string text)
{
    m_txtButton->text = std::move(text);
}

void UIPopup_NeedCurrency::OnClickCharge()
{
    const GameData::ShortCutData target = m_shortcut;
    Close();
    target.Go();
}
