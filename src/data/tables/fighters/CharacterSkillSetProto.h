#pragma once
#include "data/tables/fighters/SkillSetInfo.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The moves that a fighter has, by slot. No condition closes a slot: the columns that end in Open or Condition have no
// effect.
struct CharacterSkillSetProto {
    int32_t characterSkillSetIndex = 0;
    std::string characterSkillSetIndexString;
    int32_t leaderSkillIndex = 0;
    int32_t leaderSkillBuffLv = 0;
    int32_t activeSkill1Index = 0;
    int32_t activeSkill1Open = 0;
    int32_t activeSkill1OpenCondition = 0;
    int32_t activeSkill2Index = 0;
    int32_t activeSkill2Open = 0;
    int32_t activeSkill2OpenCondition = 0;
    int32_t activeSkill3Index = 0;
    int32_t activeSkill3Open = 0;
    int32_t activeSkill3OpenCondition = 0;
    int32_t activeSkill4Index = 0;
    int32_t activeSkill4Open = 0;
    int32_t activeSkill4OpenCondition = 0;
    int32_t activeSkill5Index = 0;
    int32_t activeSkill5Open = 0;
    int32_t activeSkill5OpenCondition = 0;
    int32_t activeSkill6Index = 0;
    int32_t activeSkill6Open = 0;
    int32_t activeSkill6OpenCondition = 0;
    int32_t activeSkill7Index = 0;
    int32_t activeSkill7Open = 0;
    int32_t activeSkill7OpenCondition = 0;
    int32_t activeSkill8Index = 0;
    int32_t activeSkill8Open = 0;
    int32_t activeSkill8OpenCondition = 0;
    int32_t activeSkill9Index = 0;
    int32_t activeSkill9Open = 0;
    int32_t activeSkill9OpenCondition = 0;
    int32_t activeSkill10Index = 0;
    int32_t activeSkill10Open = 0;
    int32_t activeSkill10OpenCondition = 0;
    int32_t specialSkill1Index = 0; // the finish skill
    int32_t specialSkill1Open = 0;
    int32_t specialSkill1OpenCondition = 0;
    int32_t supporterSkill1Index = 0;
    int32_t leaderSkill2Index = 0;
    int32_t leaderSkill2BuffLv = 0;
    int32_t leaderSkill3Index = 0;
    int32_t leaderSkill3BuffLv = 0;
    int32_t leaderSkill4Index = 0;
    int32_t leaderSkill4BuffLv = 0;
    std::string holdSkillIndexString;
    int32_t holdSkillIndex = 0;
    std::string ultimateSkill1IndexString;
    int32_t awakenSkill1Index = 0; // the escape skill
    int32_t exSkillDefaultIndex = 0;
    int32_t exSkillIndex1 = 0;
    int32_t exSkillIndex2 = 0;
    int32_t unused = 0;
    int32_t buff01Index = 0;
    int32_t buff01Lv = 0;
    int32_t buff01UnlockLv = 0;
    int32_t buff02Index = 0;
    int32_t buff02Lv = 0;
    int32_t buff02UnlockLv = 0;
    int32_t buff03Index = 0;
    int32_t buff03Lv = 0;
    int32_t buff03UnlockLv = 0;
    int32_t ultimateSkill1Open = 0;
    int32_t ultimateSkill1OpenCondition = 0;
    int32_t awakenSkill1Open = 0;
    int32_t awakenSkill1OpenCondition = 0;
    int32_t awakenSkillHPCondition = 0;
    int32_t maxModeSkillIndex = 0;
    std::string combo1IndexString;

    int32_t index() const { return characterSkillSetIndex; }

    // The ultimate skill is named by its text key. When no skill has that key, the row is null and the index is -1.
    const SkillProto* UltimateSkill1Table() const;
    int32_t UltimateSkill1Index() const;

    // Returns 0 for a slot that holds no skill.
    int32_t GetSkillIndex(SkillSlotType type) const;

    // Lists the skills with their slots. This searches the skill table, so a fight asks once, at its set-up.
    std::array<TableData::SkillSetInfo, 13> skillSets() const;

    // Returns the first entry of skillSets for a skill, or the empty entry.
    TableData::SkillSetInfo Item(int32_t skillIndex) const;

    // Nothing calls these yet.
    int32_t LeaderSkill1Index() const { return leaderSkillIndex; }

    int32_t SupporterSkillindex() const { return supporterSkill1Index; }

    bool IsUltimateSkillByBattleCard() const { return ultimateSkill1Open == 0; }

    FIELDS(CharacterSkillSetProto, (2, characterSkillSetIndex), (3, characterSkillSetIndexString),
           (5, leaderSkillIndex), (6, leaderSkillBuffLv), (8, activeSkill1Index), (9, activeSkill1Open),
           (10, activeSkill1OpenCondition), (12, activeSkill2Index), (13, activeSkill2Open),
           (14, activeSkill2OpenCondition), (16, activeSkill3Index), (17, activeSkill3Open),
           (18, activeSkill3OpenCondition), (20, activeSkill4Index), (21, activeSkill4Open),
           (22, activeSkill4OpenCondition), (24, activeSkill5Index), (25, activeSkill5Open),
           (26, activeSkill5OpenCondition), (28, activeSkill6Index), (29, activeSkill6Open),
           (30, activeSkill6OpenCondition), (32, activeSkill7Index), (33, activeSkill7Open),
           (34, activeSkill7OpenCondition), (36, activeSkill8Index), (37, activeSkill8Open),
           (38, activeSkill8OpenCondition), (40, activeSkill9Index), (41, activeSkill9Open),
           (42, activeSkill9OpenCondition), (44, activeSkill10Index), (45, activeSkill10Open),
           (46, activeSkill10OpenCondition), (48, specialSkill1Index), (49, specialSkill1Open),
           (50, specialSkill1OpenCondition), (51, supporterSkill1Index), (54, leaderSkill2Index),
           (55, leaderSkill2BuffLv), (57, leaderSkill3Index), (58, leaderSkill3BuffLv), (60, leaderSkill4Index),
           (61, leaderSkill4BuffLv), (62, holdSkillIndexString), (63, holdSkillIndex), (64, ultimateSkill1IndexString),
           (65, awakenSkill1Index), (66, exSkillDefaultIndex), (67, exSkillIndex1), (68, exSkillIndex2), (69, unused),
           (70, buff01Index), (71, buff01Lv), (72, buff01UnlockLv), (73, buff02Index), (74, buff02Lv),
           (75, buff02UnlockLv), (76, buff03Index), (77, buff03Lv), (78, buff03UnlockLv), (79, ultimateSkill1Open),
           (80, ultimateSkill1OpenCondition), (81, awakenSkill1Open), (82, awakenSkill1OpenCondition),
           (83, awakenSkillHPCondition), (84, maxModeSkillIndex), (85, combo1IndexString))
};
} // namespace TAV::Table::Protocol
