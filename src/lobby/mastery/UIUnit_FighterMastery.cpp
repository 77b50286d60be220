#include "lobby/mastery/UIUnit_FighterMastery.h"

#include "app/messages/MessageDispatcher.h"
#include "app/ui/ShortCutManager.h"
#include "app/widgets/TierIcons.h"
#include "core/ids/shortcuts.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/goods/Item.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/FighterMasteryTierData.h"

#include <algorithm>

REGISTER(UIUnit_FighterMasteryTier);
REGISTER(UIUnit_FighterMasteryTierGroup);
REGISTER(UIUnit_FighterMastery);

void UIUnit_FighterMasteryTier::SetData(AccountTierGrade grade, int32_t level)
{
    m_grade = grade;
    ShowTierSprite(m_imgTierIcon, StringDefine::GetTierSpriteName(grade));
    m_txLevel->text = FormatTag("System.Corvane.Controller.Common.Value.Level.01.Name", level);
}

void UIUnit_FighterMasteryTier::OnClickTier()
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_FighterMasteryTier,
                                              static_cast<int32_t>(m_grade));
}

void UIUnit_FighterMasteryTierGroup::SetData(const FighterMasteryData& mastery)
{
    const auto& tiers = mastery.TierDataList;
    for (size_t i = 0; i < std::min(m_unitTiers.size(), tiers.size()); ++i)
        m_unitTiers[i]->SetData(tiers[i]->Grade, tiers[i]->TotalLevel());
    m_txTotalLevel->text = FormatTag("System.Mastery_Info_TotalLv01.Name", mastery.TotalLevel);
    const auto points = mastery.MasteryPoint();
    m_txOwnPoint->text = std::to_string(points ? points->ItemCount() : 0);
}

void UIUnit_FighterMasteryTierGroup::SetSelect(AccountTierGrade grade)
{
    for (UIUnit_FighterMasteryTier* tier : m_unitTiers)
        tier->SetSelect(grade);
}

void UIUnit_FighterMastery::Initialize()
{
    UIBase::Initialize();
    m_unitTierGroup->Initialize();
    m_objLock->SetActive(false);
    m_objOpenGroup->SetActive(false);
}

void UIUnit_FighterMastery::SetData(const FighterMasteryData& mastery, AccountTierGrade grade)
{
    m_characterIndex = mastery.CharacterData->CharacterCardIndex();
    m_objLock->SetActive(!mastery.IsOpen);
    m_objOpenGroup->SetActive(mastery.IsOpen);
    m_unitTierGroup->SetActive(mastery.IsOpen);
    if (!mastery.IsOpen)
        return;
    m_unitTierGroup->SetData(mastery);
    SetSelect(grade);
}

void UIUnit_FighterMastery::OnClickDetail()
{
    ShortCutManager::ShortCut(ShortCutType::FighterMastery, m_characterIndex);
}

// --- Nothing calls these yet ---

void UIUnit_FighterMasteryTierGroup::SetDisable(AccountTierGrade grade)
{
    for (UIUnit_FighterMasteryTier* tier : m_unitTiers)
        tier->SetDisable(grade);
}
