#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"
#include "data/model/mastery/FighterMasteryEnchantData.h"
#include "data/tables/Fwd.h"

#include <memory>
#include <string>
#include <vector>

namespace CharacterData {
class Character;
}

// One stat of one mastery tier: its level, what it gives, and what the next level costs.
class FighterMasteryStatData {
public:
    // The card and the row must not be null.
    FighterMasteryStatData(::CharacterData::Character* characterData, const MasteryStatGroupProto* table,
                           int32_t level);

    // Sets the level, raised to the row's minimum, and looks up the rows of that level.
    void UpdateData(int32_t level);

    FighterMasteryStatSlotType StatType() const;
    FighterMasteryStatApplyType StatApplyType() const;

    // The battle stat that receives the bonus. Damage stats have none, because they act on skills.
    BattleStat BattleStatType() const;

    // A damage bonus, like any that multiplies, is a fraction in StatValue and a percentage in DisplayStatValue.
    Fixed64 StatValue() const;
    Fixed64 DisplayStatValue() const;

    // MaxLevelTable is the row's maximum. MaxLevel is lower while a linked stat lags behind.
    int32_t MaxLevelTable() const;
    int32_t MaxLevel() const;

    // A stat can't be raised at its maximum, or once it has caught up with a linked stat.
    bool IsLockEnchant() const;

    void AddLinkData(const std::shared_ptr<FighterMasteryStatData>& data) { LinkDataList.push_back(data); }

    void UpdateLinkMaxLevel();

    // These convert between the three skill-damage stats and the active skill slots. Anything else gives None.
    static SkillSlotType GetSkillSlotType(FighterMasteryStatSlotType type);
    static FighterMasteryStatSlotType GetStatSlotType(SkillSlotType type);

    // Tells whether the stat raises the damage of a skill or of the combo.
    static bool IsDamageStat(FighterMasteryStatSlotType type);

    std::string StatName() const;
    std::string StatString() const;
    std::string NextStatString() const;
    std::string NextLevelString() const;
    std::string SuccessRateString() const;
    std::string LevelString() const;
    std::string SkillThumbnail() const;

    // Makes the three costs of the next level, or none when there is no cost row.
    std::vector<FighterMasteryEnchantData> EnchantdataList() const;

    // The card whose mastery holds this stat.
    ::CharacterData::Character* CharacterData = nullptr;

    const MasteryStatGroupProto* Table = nullptr;

    // Any of these rows may be missing.
    const MasteryStatInfoGroupProto* InfoTable = nullptr;
    const MasteryStatInfoGroupProto* NextInfoTable = nullptr;
    const MasteryCostProto* CostTable = nullptr;
    const MasteryRateProto* RateTable = nullptr;

    // The skill that a skill-damage stat strengthens.
    const SkillProto* SkillTable = nullptr;

    int32_t Level = 0;
    bool IsMaxLevel = false;

    // The stats of the same tier that cap this one. The links are weak, because two stats may cap each other.
    std::vector<std::weak_ptr<FighterMasteryStatData>> LinkDataList;

private:
    int32_t LowestLinkedLevel() const;
    std::string ValueString(const MasteryStatInfoGroupProto* info) const;

    int32_t m_controlMaxLevel = 0;
};
