#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"

#include <memory>
#include <string>
#include <vector>

class FighterMasteryIngameData;
class FighterMasteryPassiveData;
class FighterMasteryStatData;
class FighterMasteryTierData;
struct FighterMasteryApplyStatData;

namespace CharacterData {
class Character;
}

namespace GameData {
class Item;
}

// The mastery of one fighter card: five tiers of stats that the player raises level by level, and the passives, of
// which one can be equipped. The server owns the levels, and its replies are applied through the Update functions.
class FighterMasteryData {
public:
    // Builds the tiers and passives from the tables, with every stat at its lowest level. The card must have its
    // fighter row already.
    explicit FighterMasteryData(::CharacterData::Character* characterData);

    // Both forms may ask the server to equip the first passive, as CheckPassiveUnlock does.
    void UpdateData(int32_t totalLevel, int32_t enchantMaxLevel, int32_t selectPassive);
    void UpdateData(int32_t selectPassive);

    // Sets the level of one stat, if the tier has it. Call UpdateLinkMaxLevel after the last one.
    void UpdateData(AccountTierGrade grade, FighterMasteryStatSlotType type, int32_t level);

    void UpdateOpenFlag(bool flag) { IsOpen = flag; }

    void UpdateReddotFlag(bool flag) { IsReddot = flag; }

    void UpdateLinkMaxLevel();

    // Brings the flags of the passives in line with EnchantMaxLevel and EquipedPassive.
    void UpdatePassiveData();

    // Tells whether a passive is equipped, or TotalLevel is enough for the first one. In the second case `sendEquip`
    // asks the server to equip it, provided that the card is one of the local player's own.
    bool CheckPassiveUnlock(bool sendEquip);

    bool IsEquipedPassive() const { return EquipedPassive > 0; }

    // These three return null when there is no such record. A mastery that is not open has no stats.
    std::shared_ptr<FighterMasteryPassiveData> GetEquipedPassiveData() const;
    std::shared_ptr<FighterMasteryTierData> GetTierData(AccountTierGrade grade) const;
    std::shared_ptr<FighterMasteryStatData> GetStatData(FighterMasteryStatSlotType statType,
                                                        AccountTierGrade applyGrade) const;

    // The player's stock of this fighter's mastery points, or null when the fighter has no such item.
    std::shared_ptr<GameData::Item> MasteryPoint() const;

    // These answer from the lowest tier that has the stat, and give nothing while the mastery is not open.
    std::string GetStatName(FighterMasteryStatSlotType statType) const;
    FighterMasteryStatApplyType GetApplyType(FighterMasteryStatSlotType statType) const;
    FighterMasteryStatSlotType GetStatSlotType(SkillSlotType type) const;

    // These answer from the lowest tier that has the stat, whether or not the mastery is open.
    FighterMasteryStatApplyType GetStatApplyType(FighterMasteryStatSlotType statType) const;
    BattleStat GetBattleStatType(FighterMasteryStatSlotType statType) const;

    // These sum a stat over the tiers up to `applyGrade`, and give 0 while the mastery is not open. A damage bonus,
    // like any that multiplies, is a fraction in the total value and a percentage in the display value.
    Fixed64 GetTotalValue(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade) const;
    Fixed64 GetDisplayValue(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade) const;

    // What the local player's account jewel adds on top of the display value.
    Fixed64 GetJewelValue(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade) const;

    // The display value plus the jewel value for MaxHP, Attack or Defence. Any other battle stat gives 0.
    Fixed64 GetTotalDisplayValue(BattleStat battleStatType, AccountTierGrade applyGrade) const;

    std::string GetValueString(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade) const;
    std::string GetJewelValueString(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade) const;

    // Freezes the bonuses up to a tier for one battle.
    FighterMasteryIngameData GetIngameApplyData(AccountTierGrade applyGrade) const;
    FighterMasteryApplyStatData MakeApplyStatData(FighterMasteryStatSlotType type, AccountTierGrade grade) const;

    // The card that owns this mastery.
    ::CharacterData::Character* CharacterData = nullptr;

    // Bronze to Diamond.
    std::vector<std::shared_ptr<FighterMasteryTierData>> TierDataList;

    // Sorted by unlock level.
    std::vector<std::shared_ptr<FighterMasteryPassiveData>> PassiveDataList;

    int32_t TotalLevel = 0;

    // The highest TotalLevel so far. The locks of the passives go by it, but CheckPassiveUnlock by TotalLevel.
    int32_t EnchantMaxLevel = 0;

    // The index of the equipped passive's row, or 0 for none.
    int32_t EquipedPassive = 0;

    bool IsOpen = false;
    bool IsReddot = false;

private:
    const FighterMasteryStatData* FindLowestStat(FighterMasteryStatSlotType statType) const;
    Fixed64 SumOverTiers(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade,
                         Fixed64 (FighterMasteryStatData::*value)() const) const;
    bool BelongsToLocalPlayer() const;
};
