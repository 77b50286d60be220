#include "data/model/match/InGameFighterData.h"

#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "data/model/fighters/CharacterCard.h"

static bool IsRecordedSkill(const Skill* skill)
{
    if (!skill || skill->state() == Ombrine_AnimationState::Float_Bounce)
        return false;
    return skill->IsCombo() || skill->activeSkillType() != ActiveSkillType::Linked;
}

template <class T>
static int32_t CountUses(const std::vector<T>& uses, T value)
{
    return static_cast<int32_t>(std::ranges::count(uses, value));
}

template <class T>
static bool IsOnlyUse(const std::vector<T>& uses, T value)
{
    return !uses.empty() && CountUses(uses, value) == std::ssize(uses);
}

std::shared_ptr<InGameFighterData> InGameFighterData::Create(Character& character)
{
    auto record = std::make_shared<InGameFighterData>();
    if (const CharacterData::Character* card = character.CharacterData()) {
        record->Index = card->CharacterCardIndex();
        record->AccountID = card->OwnerAccountID;
    }
    character.InGameData = record;
    return record;
}

void InGameFighterData::SetHitedSkill(const Skill* skill)
{
    if (IsRecordedSkill(skill))
        LastHitSkillIndex = skill->RootSkill()->tableIndex();
}

void InGameFighterData::AddSkillData(const Skill* skill)
{
    if (!IsRecordedSkill(skill))
        return;
    m_useSkillIndexList.push_back(skill->tableIndex());
    m_useSkillKindList.push_back(skill->SkillKindType());
    AddActionData(skill->RootSkill()->AchievementActionType());
}

int32_t InGameFighterData::GetActionCount(AchievementInGameAction action) const
{
    return CountUses(m_useActionList, action);
}

int32_t InGameFighterData::GetUseSkillCount(int32_t skillIndex) const
{
    return CountUses(m_useSkillIndexList, skillIndex);
}

int32_t InGameFighterData::GetUseSkillCount(SkillKindType kind) const
{
    return CountUses(m_useSkillKindList, kind);
}

bool InGameFighterData::CheckOnlyUseSkill(int32_t skillIndex) const
{
    return IsOnlyUse(m_useSkillIndexList, skillIndex);
}

bool InGameFighterData::CheckOnlyUseSkill(SkillKindType kind) const
{
    return IsOnlyUse(m_useSkillKindList, kind);
}

void InGameFighterData::SetComboData(int32_t comboCount)
{
    if (!m_comboCountList.empty())
        m_comboCountList.back() = comboCount;
}

int32_t InGameFighterData::GetComboCompleteCount(int32_t comboCount) const
{
    const auto isComplete = [&](int32_t hits) { return hits >= comboCount; };
    return static_cast<int32_t>(std::ranges::count_if(m_comboCountList, isComplete));
}

void InGameFighterData::Release()
{
    m_useSkillIndexList.clear();
    m_useSkillKindList.clear();
    m_useActionList.clear();
}
