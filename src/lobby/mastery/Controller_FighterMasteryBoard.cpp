#include "lobby/mastery/Controller_FighterMasteryBoard.h"

#include "app/messages/Telegram.h"
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/FighterMasteryStatData.h"
#include "data/model/mastery/FighterMasteryTierData.h"
#include "lobby/mastery/SceneLobby_FighterMasteryBoard.h"
#include "lobby/mastery/UIPopup_FighterMasteryEnchant.h"
#include "lobby/mastery/UIView_FighterMasteryBoard.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

FighterMasteryData& Model_FighterMasteryBoard::GetData() const
{
    return *CharacterData->MasteryData;
}

std::shared_ptr<FighterMasteryStatData> Model_FighterMasteryBoard::GetStatData() const
{
    const auto tier = GetData().GetTierData(SelectGrade);
    return tier ? tier->GetStatData(SelectStatType) : nullptr;
}

bool Controller_FighterMasteryBoard::Enter(const SceneParam* argument)
{
    const auto* param = dynamic_cast<const SceneLobby_FighterMasteryBoard::FighterMasteryBoardParam*>(argument);
    if (!param || !param->CharacterData || !param->CharacterData->MasteryData)
        return false;
    Model = {param->CharacterData, param->Grade};
    return true;
}

void Controller_FighterMasteryBoard::OpenUI()
{
    m_view = OpenView<UIView_FighterMasteryBoard>();
    RefreshView();
}

void Controller_FighterMasteryBoard::HandleMessage(const Telegram& telegram)
{
    using enum TelegramMessage::UI;
    if (!m_view)
        return;
    const int32_t choice = telegram.dataInt;
    switch (telegram.message.As<TelegramMessage::UI>()) {
    case UIClick_FighterMasteryTier: return ClickFighterMasteryTier(static_cast<AccountTierGrade>(choice));
    case UIClick_FighterMasteryStatSlot: return SelectStatSlot(static_cast<FighterMasteryStatSlotType>(choice));
    case UIClick_FighterMasteryEnchant: return Enchant(choice);
    default: return;
    }
}

void Controller_FighterMasteryBoard::RefreshView()
{
    if (!m_view)
        return;
    m_view->SetData(Model.GetData(), Model.SelectGrade);
    SelectStatSlot(Model.SelectStatType);
    UIManager::Instance->SetTopMenuCurrencyInfo();
}

void Controller_FighterMasteryBoard::SelectStatSlot(FighterMasteryStatSlotType type)
{
    Model.SelectStatType = type;
    m_view->SetSelectSlot(Model.GetData(), Model.GetStatData().get());
}

void Controller_FighterMasteryBoard::ClickFighterMasteryTier(AccountTierGrade grade)
{
    Model.SelectGrade = grade;
    Model.SelectStatType = FighterMasteryStatSlotType::Attack;
    RefreshView();
}

void Controller_FighterMasteryBoard::Enchant(int32_t seq)
{
    const auto stat = Model.GetStatData();
    if (!stat)
        return;

    // The reply changes the stat in place, so its earlier state is copied now.
    const auto before = std::make_shared<const FighterMasteryStatData>(*stat);
    const auto showResult = [this, before, stat] {
        UIPopup_FighterMasteryEnchant::Open({before, stat, {this, [this] { RefreshView(); }}});
    };
    NetworkManager::WEB<AccountCalls>()->SendFighterMasteryEnchant(
        Model.CharacterData->CharacterCardIndex(), static_cast<int32_t>(Model.SelectGrade),
        static_cast<int32_t>(Model.SelectStatType), seq, {this, showResult});
}
