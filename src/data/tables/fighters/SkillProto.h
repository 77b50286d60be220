#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"
#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
// A move: its strength and costs, and the moves that can follow it. Its reach is that of its hit volumes. Damage and
// cool time are the columns with Lv1: nothing reads their bases and the other levels, nor the buffs, minRange and
// skillRangeZ.
struct SkillProto {
    int32_t skillIndex = 0;
    std::string skillIndexString; // name#year
    std::string skillNameTag;
    std::string useFighterIndex; // indexes with commas between
    int32_t yearIndex = 0;
    int32_t activeSkillPriority = 0; // of two moves that meet, the higher one wins
    ActiveSkillType activeSkillType{};
    float firstInputSkillCancleFrame = 0;
    float driveCancelFrame = 0;
    float minRange = 0;
    float maxRange = 0; // metres; the skill preview puts its fighters 9/10 of this apart
    float skillRangeZ = 0;
    int32_t maxLv = 0;
    float skillDamageRBase = 0;
    float skillDamageRPerLv = 0;
    float coolTimeBase = 0;
    float coolTimePerLv = 0;
    float usePGBase = 0; // the cost that the lists of skills name; the fight takes useRP
    float usePGPerLv = 0;
    std::string iconPath;
    std::string skillDescriptionTag;
    int32_t accPGBase = 0;
    float accPGPerLv = 0;
    std::string skillExplanationTag;
    std::string linkedSkillIndexString;
    int32_t linkedSkillIndex = 0;
    std::string skillInfoTag;
    int32_t accAGBase = 0;
    float accAGPerLv = 0;
    std::string activeSkillTypeTag;
    int32_t setBuffIndex1 = 0;
    int32_t setBuffActionImpact1 = 0;
    int32_t setBuffLevel1 = 0;
    int32_t setBuffIndex2 = 0;
    int32_t setBuffActionImpact2 = 0;
    int32_t setBuffLevel2 = 0;
    int32_t setBuffIndex3 = 0;
    int32_t setBuffActionImpact3 = 0;
    int32_t setBuffLevel3 = 0;
    int32_t setBuffIndex4 = 0;
    int32_t setBuffActionImpact4 = 0;
    int32_t setBuffLevel4 = 0;
    int32_t setBuffIndex5 = 0;
    int32_t setBuffActionImpact5 = 0;
    int32_t setBuffLevel5 = 0;
    int32_t activeSkillKind = 0; // a SkillKindType
    float skillDamageRLv1 = 0;   // a factor on the attacker's attack
    float skillDamageRLv2 = 0;
    float skillDamageRLv3 = 0;
    float skillDamageRLv4 = 0;
    float skillDamageRLv5 = 0;
    float coolTimeLv1 = 0; // seconds
    float coolTimeLv2 = 0;
    float coolTimeLv3 = 0;
    float coolTimeLv4 = 0;
    float coolTimeLv5 = 0;
    int32_t activeSkillTalentType = 0;
    std::string enableEnforce; // EscapeSkillType numbers with commas between
    int32_t skillLvUpType = 0;
    int32_t ignoreStuck = 0;
    int32_t enableMultiVoice = 0; // other than 0 = the victim cries out at each hit
    int32_t skillGroupIndex = 0;
    float skillDamageRLv6 = 0;
    float skillDamageRLv7 = 0;
    float skillDamageRLv8 = 0;
    float skillDamageRLv9 = 0;
    float skillDamageRLv10 = 0;
    float coolTimeLv6 = 0;
    float coolTimeLv7 = 0;
    float coolTimeLv8 = 0;
    float coolTimeLv9 = 0;
    float coolTimeLv10 = 0;
    int32_t enableSkillPush = 0; // 0 = pushes
    int32_t skillVariationNumber = 0;
    int32_t awakenCoreIndex = 0;
    float awakenCoreSkillDmgPerLv = 0;
    int32_t derivedSkillIndex1 = 0;
    int32_t derivedSkillIndex2 = 0;
    SkillActionType skillActionType{};
    int32_t chargingSkillIndex1 = 0;
    int32_t chargingSkillIndex2 = 0;
    int32_t awakenLinkedSkillIndex = 0;
    std::string skillActionTypeDescriptionTag;
    std::string enableCC; // ActorConditions numbers with commas between
    int32_t unused = 0;
    int32_t decreaseGP = 0;                   // guard points that a guarded hit takes
    int32_t skillIncreaseRP = 0;              // rage points of the one who is hit, on top of the fighter's own
    int32_t skillIncreaseGuardRP = 0;         // ... when the hit is guarded
    int32_t useRP = 0;                        // rage points that the move costs
    int32_t skillIncreaseAttackerRP = 0;      // rage points of the one who hits, on top of the fighter's own
    int32_t skillIncreaseGuardAttackerRP = 0; // ... when the hit is guarded
    int32_t emergencyRoll = 0;              // -1 = as the hit volume says, 1 = the victim can't roll away, else he can
    int32_t guardCrash = 0;                 // -1 = as the hit volume says, 1 = on, else off
    int32_t enableEnemyReposition = 0;      // the game doesn't read this
    int32_t projectileCollision = 0;        // like guardCrash
    int32_t skillDamageRLv1MaxModeRate = 0; // 10000 = unchanged
    int32_t skillIncreaseRPMaxModeRate = 0; // 10000 = unchanged

    // The lists in `enableEnforce` and `enableCC`. They are no columns: SkillTable fills them when it takes the row.
    std::vector<EscapeSkillType> enforceTypes;
    std::vector<ActorConditions> ccTypes;

    int32_t index() const { return skillIndex; }

    // The text key without its year.
    std::string_view IndexStringOnly() const
    {
        return std::string_view(skillIndexString).substr(0, skillIndexString.find('#'));
    }

    // A move whose tag has no text is named by its index.
    std::string NameData() const;

    std::string TypeName() const { return FormatTag(activeSkillTypeTag); }

    // These give the empty text when there is no such follow-up.
    std::string LinkedSkillName() const;
    std::string DerivedSkill01Name() const;
    std::string DerivedSkill02Name() const;
    std::string ChargingSkill01Name() const;
    std::string ChargingSkill02Name() const;
    std::string AwakenLinkedSkillName() const;

    Fixed64 CoolTimeLv1() const { return coolTimeLv1; }

    int32_t GuardPointDecValue() const { return decreaseGP; }

    int32_t RasePointIncValue() const { return skillIncreaseRP; }

    int32_t RasePointGuardIncValue() const { return skillIncreaseGuardRP; }

    int32_t RasePointUseValue() const { return useRP; }

    int32_t RasePointAttackerIncValue() const { return skillIncreaseAttackerRP; }

    int32_t RasePointGuardAttackerIncValue() const { return skillIncreaseGuardAttackerRP; }

    bool EnableSkillPush() const { return enableSkillPush == 0; }

    // The states out of which the move escapes.
    const std::vector<EscapeSkillType>& EnableEnforceTypeList() const { return enforceTypes; }

    // The conditions under which the move can still be used.
    const std::vector<ActorConditions>& EnableCCTypeList() const { return ccTypes; }

    // The rage points of one segment of the gauge. Outside a match the setting has no value, and a segment has 200.
    static float MaxRagePoint();

    // The cost that the lists of skills name, in whole segments.
    int32_t UseRagePointCount() const;

    // These are lines of the tool-tip. A line that doesn't apply is empty.
    std::string GetUseRagePointDescription() const;
    std::string GetEnforceDescription() const;

    // Nothing calls these yet.

    Fixed64 CoolTimeBase() const { return coolTimeBase; }

    Fixed64 CoolTimePerLv() const { return coolTimePerLv; }

    Fixed64 CoolTimeLv2() const { return coolTimeLv2; }

    Fixed64 CoolTimeLv3() const { return coolTimeLv3; }

    Fixed64 CoolTimeLv4() const { return coolTimeLv4; }

    Fixed64 CoolTimeLv5() const { return coolTimeLv5; }

    float FirstInputSkillCancelFrame() const { return firstInputSkillCancleFrame; }

    float AccAGBase() const { return static_cast<float>(accAGBase); }

    std::array<int32_t, 5> BuffIndexList() const;

    // Whether a skill follows this move, or follows one of the moves that are linked after it.
    bool IsSkillContainSkillIndex(int32_t followerIndex) const;

    // Whether a type of skill belongs into a slot. Only the active, finish and ultimate slots take any.
    static bool IsFamily(SkillSlotType slotType, ActiveSkillType skillType);

    static bool IsFamily(SkillSlotType slotType, int32_t skillType)
    {
        return IsFamily(slotType, static_cast<ActiveSkillType>(skillType));
    }

    FIELDS(SkillProto, (2, skillIndex), (3, skillIndexString), (4, skillNameTag), (6, useFighterIndex), (7, yearIndex),
           (8, activeSkillPriority), (9, activeSkillType), (10, firstInputSkillCancleFrame), (11, driveCancelFrame),
           (12, minRange), (13, maxRange), (14, skillRangeZ), (15, maxLv), (16, skillDamageRBase),
           (17, skillDamageRPerLv), (18, coolTimeBase), (19, coolTimePerLv), (20, usePGBase), (21, usePGPerLv),
           (22, iconPath), (23, skillDescriptionTag), (24, accPGBase), (25, accPGPerLv), (26, skillExplanationTag),
           (27, linkedSkillIndexString), (28, linkedSkillIndex), (29, skillInfoTag), (30, accAGBase), (31, accAGPerLv),
           (32, activeSkillTypeTag), (34, setBuffIndex1), (35, setBuffActionImpact1), (36, setBuffLevel1),
           (38, setBuffIndex2), (39, setBuffActionImpact2), (40, setBuffLevel2), (42, setBuffIndex3),
           (43, setBuffActionImpact3), (44, setBuffLevel3), (46, setBuffIndex4), (47, setBuffActionImpact4),
           (48, setBuffLevel4), (50, setBuffIndex5), (51, setBuffActionImpact5), (52, setBuffLevel5),
           (53, activeSkillKind), (54, skillDamageRLv1), (55, skillDamageRLv2), (56, skillDamageRLv3),
           (57, skillDamageRLv4), (58, skillDamageRLv5), (59, coolTimeLv1), (60, coolTimeLv2), (61, coolTimeLv3),
           (62, coolTimeLv4), (63, coolTimeLv5), (64, activeSkillTalentType), (65, enableEnforce), (66, skillLvUpType),
           (67, ignoreStuck), (69, enableMultiVoice), (70, skillGroupIndex), (71, skillDamageRLv6),
           (72, skillDamageRLv7), (73, skillDamageRLv8), (74, skillDamageRLv9), (75, skillDamageRLv10),
           (76, coolTimeLv6), (77, coolTimeLv7), (78, coolTimeLv8), (79, coolTimeLv9), (80, coolTimeLv10),
           (81, enableSkillPush), (82, skillVariationNumber), (83, awakenCoreIndex), (84, awakenCoreSkillDmgPerLv),
           (86, derivedSkillIndex1), (88, derivedSkillIndex2), (89, skillActionType), (90, chargingSkillIndex1),
           (91, chargingSkillIndex2), (92, awakenLinkedSkillIndex), (93, skillActionTypeDescriptionTag), (94, enableCC),
           (95, unused), (96, decreaseGP), (97, skillIncreaseRP), (98, skillIncreaseGuardRP), (99, useRP),
           (100, skillIncreaseAttackerRP), (101, skillIncreaseGuardAttackerRP), (102, emergencyRoll), (103, guardCrash),
           (104, enableEnemyReposition), (105, projectileCollision), (106, skillDamageRLv1MaxModeRate),
           (107, skillIncreaseRPMaxModeRate), enforceTypes, ccTypes)
};
} // namespace TAV::Table::Protocol
