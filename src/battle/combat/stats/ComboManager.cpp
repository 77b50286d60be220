#include "battle/combat/stats/ComboManager.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "data/model/match/InGameFighterData.h"
#include "data/tables/battle/ComboEffectGroupTable.h"
#include "data/tables/fighters/CharacterTable.h"

void ComboManager::Initialize(Team* team)
{
    m_team = team;
    m_currComboCount = 0;
}

void ComboManager::UpdateData(int32_t characterTableIndex)
{
    if (const CharacterProto* fighter = TableData::CharacterTable::Find(characterTableIndex))
        m_comboGroups = TableData::ComboEffectGroupTable::GetComboEffectGroupList(fighter->comboEffectGroup);
}

void ComboManager::AddCombo(int32_t add)
{
    if (!m_comboGroups)
        return;

    // A rollback runs blows again. Only the record knows which of them it has taken back.
    const Character* fighter = ActiveFighter();
    if (fighter && fighter->InGameData)
        fighter->InGameData->AddComboHits(add);
    SetCount(RecordedHits().value_or(m_currComboCount + add));
}

void ComboManager::CorrectShownCount()
{
    const std::optional<int32_t> hits = RecordedHits();
    if (m_comboGroups && hits && hits != m_currComboCount)
        SetCount(*hits);
}

std::optional<int32_t> ComboManager::RecordedHits() const
{
    const Character* fighter = ActiveFighter();
    if (!fighter || !fighter->InGameData)
        return {};
    return fighter->InGameData->GetProgress().comboHits;
}

void ComboManager::SetCount(int32_t count)
{
    m_currComboCount = count;
    m_comboCurrent = nullptr;
    for (const ComboEffectGroupProto* effect : *m_comboGroups)
        if (effect->needCountCondition <= m_currComboCount)
            m_comboCurrent = effect;
    ShowCount();
}

void ComboManager::ResetCombo()
{
    m_currComboCount = 0;
    m_comboCurrent = nullptr;
    if (const Character* fighter = ActiveFighter(); fighter && fighter->InGameData)
        fighter->InGameData->EndCombo();
    ShowCount();
}

Character* ComboManager::ActiveFighter() const
{
    return m_team ? m_team->activeCharacter() : nullptr;
}

void ComboManager::ShowCount() const
{
    if (const Character* fighter = ActiveFighter())
        MessageDispatcher::DispatchMessageToScene(fighter->entityID(), TelegramMessage::UI::UIChange_ComboText,
                                                  m_currComboCount);
}

// --- Nothing calls these yet ---

void ComboManager::Release()
{
    *this = {};
}
