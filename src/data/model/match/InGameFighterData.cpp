#include "data/model/match/InGameFighterData.h"

#include <algorithm>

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

void InGameFighterData::AddSkillUse(int32_t skillIndex, SkillKindType kind, AchievementInGameAction action)
{
    m_useSkillIndexList.push_back(skillIndex);
    m_useSkillKindList.push_back(kind);
    AddActionData(action);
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

void InGameFighterData::AddComboHits(int32_t hits)
{
    if (m_comboHits == 0)
        AddComboData();
    m_comboHits += hits;
    SetComboData(m_comboHits);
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

InGameFighterData::Progress InGameFighterData::GetProgress() const
{
    return {static_cast<int32_t>(m_useSkillIndexList.size()),
            static_cast<int32_t>(m_useActionList.size()),
            GuardCrushCount,
            LastHitSkillIndex,
            static_cast<int32_t>(m_comboCountList.size()),
            m_comboHits};
}

void InGameFighterData::RollBackTo(const Progress& progress)
{
    m_useSkillIndexList.resize(std::min<size_t>(m_useSkillIndexList.size(), progress.skillCount));
    m_useSkillKindList.resize(m_useSkillIndexList.size());
    m_useActionList.resize(std::min<size_t>(m_useActionList.size(), progress.actionCount));
    GuardCrushCount = progress.guardCrushCount;
    LastHitSkillIndex = progress.lastHitSkillIndex;
    m_comboCountList.resize(std::min<size_t>(m_comboCountList.size(), progress.comboCount));
    m_comboHits = progress.comboHits;
    if (m_comboHits > 0)
        SetComboData(m_comboHits);
}

void InGameFighterData::Release()
{
    m_useSkillIndexList.clear();
    m_useSkillKindList.clear();
    m_useActionList.clear();
}
