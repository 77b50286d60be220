#pragma once
#include "core/ids.h"
#include "core/ids/account.h"
#include "engine/base/Fields.h"

#include <memory>
#include <string>
#include <vector>

class Character;
class Skill;

// What one fighter did in one round. Achievements are judged by it after the match.
class InGameFighterData {
public:
    // How far a record had got at some moment.
    struct Progress {
        int32_t skillCount = 0;
        int32_t actionCount = 0;
        int32_t guardCrushCount = 0;
        int32_t lastHitSkillIndex = 0;
        int32_t comboCount = 0;

        // The hits of the running combo, or 0 between two combos.
        int32_t comboHits = 0;
        FIELDS(Progress, skillCount, actionCount, guardCrushCount, lastHitSkillIndex, comboCount, comboHits)
    };

    InGameFighterData() = default;

    // Creates the fighter's record for a new round, and makes the fighter report to it.
    static std::shared_ptr<InGameFighterData> Create(Character& character);

    void SetResult(eGameResult result) { Result = result; }

    void AddGuardCrush() { ++GuardCrushCount; }

    // Both ignore null, skills that are cast in a bounce, and linked skills outside the plain combo.
    void SetHitedSkill(const Skill* skill);
    void AddSkillData(const Skill* skill);

    void AddSkillUse(int32_t skillIndex, SkillKindType kind, AchievementInGameAction action);

    void AddActionData(AchievementInGameAction action) { m_useActionList.push_back(action); }

    int32_t GetActionCount(AchievementInGameAction action) const;
    int32_t GetUseSkillCount(int32_t skillIndex) const;
    int32_t GetUseSkillCount(SkillKindType kind) const;

    // Both tell whether this was used, and nothing else.
    bool CheckOnlyUseSkill(int32_t skillIndex) const;
    bool CheckOnlyUseSkill(SkillKindType kind) const;

    // Counts hits in a row. The first one after EndCombo starts a new combo.
    void AddComboHits(int32_t hits);

    void EndCombo() { m_comboHits = 0; }

    // Starts a combo with no hits.
    void AddComboData() { m_comboCountList.push_back(0); }

    // Sets the hits of the last combo. Does nothing before the first one.
    void SetComboData(int32_t comboCount);

    // Returns how many combos had at least this many hits.
    int32_t GetComboCompleteCount(int32_t comboCount) const;

    Progress GetProgress() const;

    // Forgets what was counted since then, as a rollback must.
    void RollBackTo(const Progress& progress);

    // Forgets the skills and actions. The combos stay.
    void Release();

    // The fighter's card index and its owner.
    int32_t Index = 0;
    std::string AccountID;

    eGameResult Result = eGameResult::Draw;

    // The fighter won by a knock-out, and did so with full hit points.
    bool IsKO = false;
    bool IsPerpectKO = false;

    int32_t GuardCrushCount = 0;

    // The table index of the root of the last skill that hit.
    int32_t LastHitSkillIndex = 0;

private:
    // The hits of each combo. The last entry is the running one while m_comboHits isn't 0.
    std::vector<int32_t> m_comboCountList;
    int32_t m_comboHits = 0;

    std::vector<int32_t> m_useSkillIndexList;
    std::vector<SkillKindType> m_useSkillKindList;
    std::vector<AchievementInGameAction> m_useActionList;
};
