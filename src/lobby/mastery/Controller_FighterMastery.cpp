#include "lobby/mastery/Controller_FighterMastery.h"

#include "app/messages/Telegram.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/text/StringFormatter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/tables/battle/TierTable.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "lobby/fighters/AppliedTierGrade.h"
#include "lobby/mastery/SceneLobby_FighterMastery.h"
#include "lobby/mastery/SceneLobby_FighterMasteryBoard.h"
#include "lobby/mastery/UIView_FighterMastery.h"

bool Controller_FighterMastery::Enter(const SceneParam* argument)
{
    const auto* param = dynamic_cast<const SceneLobby_FighterMastery::FighterMasteryParam*>(argument);
    if (!param || !param->CharacterData || !param->CharacterData->MasteryData)
        return false;
    Model = {param->CharacterData, AppliedTierGrade()};
    PreselectPassive();
    return true;
}

void Controller_FighterMastery::PreselectPassive()
{
    const FighterMasteryData& mastery = *Model.CharacterData->MasteryData;
    auto passive = mastery.GetEquipedPassiveData();
    if (!passive && !mastery.PassiveDataList.empty())
        passive = mastery.PassiveDataList.front();
    FighterMasteryManager::SetSelectPassiveData(passive);
}

void Controller_FighterMastery::OpenUI()
{
    const CharacterData::Character& card = *Model.CharacterData;
    UIManager::Instance->SetTopmenuContentsName(FormatTag("System.Mastery_TotalLv1.Name", card.ShortName()));
    m_view = OpenView<UIView_FighterMastery>();
    if (!m_view)
        return;
    m_view->SetData(card, AppliedTierGrade(), Model.SelectTierGrade);
    m_view->SetScrollViewPassive(card.MasteryData->PassiveDataList);
    RefreshSelectTireUI();
    RefreshSelectPassive();
    UIManager::Instance->SetTopMenuCurrencyInfo();
}

void Controller_FighterMastery::HandleMessage(const Telegram& telegram)
{
    using enum TelegramMessage::UI;
    if (!m_view)
        return;
    switch (telegram.message.As<TelegramMessage::UI>()) {
    case UIClick_FighterMasteryTier: return ClickFighterMasteryTier(static_cast<AccountTierGrade>(telegram.dataInt));
    case UIClick_FighterMasteryEnchant: return Enchant();
    case UIClick_FighterMasteryPassiveEquip: return EquipPassive();
    case UIClick_FighterMasteryPassiveSlot: return SelectPassive(telegram.dataInt);
    case UIChange_FighterMasteryPassiveSelect: return RefreshSelectPassive();
    default: return;
    }
}

void Controller_FighterMastery::RefreshSelectTireUI()
{
    m_view->SetSelectTierUI(*Model.CharacterData->MasteryData, Model.SelectTierGrade);
    m_view->SetUpgradeBtnText(FormatTag("System.Mastery_StatLevelEnchance_Default.Name",
                                        TableData::TierTable::GetGradeName(Model.SelectTierGrade)));
}

void Controller_FighterMastery::RefreshSelectPassive()
{
    m_view->SetSelectPassiveInfo(FighterMasteryManager::SelectPassiveData.get());
}

void Controller_FighterMastery::ClickFighterMasteryTier(AccountTierGrade grade)
{
    Model.SelectTierGrade = grade;
    RefreshSelectTireUI();
}

void Controller_FighterMastery::Enchant()
{
    using Param = SceneLobby_FighterMasteryBoard::FighterMasteryBoardParam;
    SceneManager::ChangeCurrentScene(SceneType::Lobby_FighterMasteryBoard, false, LoadingTipType::None,
                                     std::make_shared<Param>(Model.CharacterData, Model.SelectTierGrade));
}

void Controller_FighterMastery::SelectPassive(int32_t passiveIndex)
{
    FighterMasteryManager::SetSelectPassiveData(*Model.CharacterData->MasteryData, passiveIndex);
}

void Controller_FighterMastery::EquipPassive()
{
    FighterMasteryManager::EquipPassive(*Model.CharacterData);
}
