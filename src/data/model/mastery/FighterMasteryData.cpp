#include "data/model/mastery/FighterMasteryData.h"

#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/text/Format.h"
#include "data/model/FindShared.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryIngameData.h"
#include "data/model/mastery/FighterMasteryPassiveData.h"
#include "data/model/mastery/FighterMasteryStatData.h"
#include "data/model/mastery/FighterMasteryTierData.h"
#include "data/tables/fighters/CharacterProto.h"
#include "data/tables/fighters/MasteryPassiveGroupTable.h"
#include "data/tables/items/ItemTable.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/jewels/AccountJewelManager.h"

FighterMasteryData::FighterMasteryData(::CharacterData::Character* characterData) : CharacterData(characterData)
{
    using enum AccountTierGrade;
    for (AccountTierGrade grade : {Bronze, Silver, Gold, Platinum, Diamond})
        TierDataList.push_back(std::make_shared<FighterMasteryTierData>(characterData, grade));

    const CharacterProto* fighter = characterData->CharacterTableData;
    auto passives = TableData::MasteryPassiveGroupTable::FindGroup(fighter ? fighter->masteryPassiveGroupIndex : 0);
    std::ranges::stable_sort(passives, {}, &MasteryPassiveGroupProto::unlockLevel);
    for (const MasteryPassiveGroupProto* row : passives)
        PassiveDataList.push_back(std::make_shared<FighterMasteryPassiveData>(row));
    UpdatePassiveData();
}

void FighterMasteryData::UpdateData(int32_t totalLevel, int32_t enchantMaxLevel, int32_t selectPassive)
{
    TotalLevel = totalLevel;
    EnchantMaxLevel = enchantMaxLevel;
    UpdateData(selectPassive);
}

void FighterMasteryData::UpdateData(int32_t selectPassive)
{
    EquipedPassive = selectPassive;
    UpdatePassiveData();
    CheckPassiveUnlock(true);
}

void FighterMasteryData::UpdateData(AccountTierGrade grade, FighterMasteryStatSlotType type, int32_t level)
{
    if (const auto tier = GetTierData(grade))
        tier->UpdateData(type, level);
}

void FighterMasteryData::UpdateLinkMaxLevel()
{
    for (const auto& tier : TierDataList)
        tier->UpdateLinkMaxLevel();
}

void FighterMasteryData::UpdatePassiveData()
{
    for (const auto& passive : PassiveDataList)
        passive->UpdateData(EnchantMaxLevel, EquipedPassive);
}

bool FighterMasteryData::CheckPassiveUnlock(bool sendEquip)
{
    if (IsEquipedPassive())
        return true;
    if (PassiveDataList.empty() || TotalLevel < PassiveDataList.front()->UnlockLevel())
        return false;
    if (sendEquip && BelongsToLocalPlayer()) {
        FighterMasteryManager::SetSelectPassiveData(PassiveDataList.front());
        FighterMasteryManager::EquipPassive(*CharacterData);
    }
    return true;
}

// A match has cards of its own, also for the local player's fighters. They must not change what the account has
// equipped.
bool FighterMasteryData::BelongsToLocalPlayer() const
{
    return MyInfo::CharacterCardManager()->GetCharacterCard(CharacterData->CharacterCardIndex()).get() == CharacterData;
}

std::shared_ptr<FighterMasteryPassiveData> FighterMasteryData::GetEquipedPassiveData() const
{
    for (const auto& passive : PassiveDataList)
        if (passive->IsEquiped || passive->Index() == EquipedPassive)
            return passive;
    return nullptr;
}

std::shared_ptr<FighterMasteryTierData> FighterMasteryData::GetTierData(AccountTierGrade grade) const
{
    return FindShared(TierDataList, grade, &FighterMasteryTierData::Grade);
}

std::shared_ptr<FighterMasteryStatData> FighterMasteryData::GetStatData(FighterMasteryStatSlotType statType,
                                                                        AccountTierGrade applyGrade) const
{
    const auto tier = GetTierData(applyGrade);
    return IsOpen && tier ? tier->GetStatData(statType) : nullptr;
}

std::shared_ptr<GameData::Item> FighterMasteryData::MasteryPoint() const
{
    return MyInfo::ItemInventory()->Get(TableData::ItemTable::GetMasteryItemIndex(CharacterData->CharacterCardIndex()));
}

const FighterMasteryStatData* FighterMasteryData::FindLowestStat(FighterMasteryStatSlotType statType) const
{
    for (const auto& tier : TierDataList)
        if (const auto stat = tier->GetStatData(statType))
            return stat.get();
    return nullptr;
}

std::string FighterMasteryData::GetStatName(FighterMasteryStatSlotType statType) const
{
    const FighterMasteryStatData* stat = FindLowestStat(statType);
    return IsOpen && stat ? stat->StatName() : "";
}

FighterMasteryStatApplyType FighterMasteryData::GetApplyType(FighterMasteryStatSlotType statType) const
{
    return IsOpen ? GetStatApplyType(statType) : FighterMasteryStatApplyType::None;
}

FighterMasteryStatSlotType FighterMasteryData::GetStatSlotType(SkillSlotType type) const
{
    const bool hasStats =
        std::ranges::any_of(TierDataList, [](const auto& tier) { return !tier->StatDataList.empty(); });
    return IsOpen && hasStats ? FighterMasteryStatData::GetStatSlotType(type) : FighterMasteryStatSlotType::None;
}

FighterMasteryStatApplyType FighterMasteryData::GetStatApplyType(FighterMasteryStatSlotType statType) const
{
    const FighterMasteryStatData* stat = FindLowestStat(statType);
    return stat ? stat->StatApplyType() : FighterMasteryStatApplyType::None;
}

BattleStat FighterMasteryData::GetBattleStatType(FighterMasteryStatSlotType statType) const
{
    const FighterMasteryStatData* stat = FindLowestStat(statType);
    return stat ? stat->BattleStatType() : BattleStat::None;
}

Fixed64 FighterMasteryData::SumOverTiers(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade,
                                         Fixed64 (FighterMasteryStatData::*value)() const) const
{
    Fixed64 sum;
    for (const auto& tier : TierDataList)
        if (const auto stat = tier->GetStatData(statType); IsOpen && stat && tier->Grade <= applyGrade)
            sum += std::invoke(value, stat);
    return sum;
}

Fixed64 FighterMasteryData::GetTotalValue(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade) const
{
    return SumOverTiers(statType, applyGrade, &FighterMasteryStatData::StatValue);
}

Fixed64 FighterMasteryData::GetDisplayValue(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade) const
{
    return SumOverTiers(statType, applyGrade, &FighterMasteryStatData::DisplayStatValue);
}

Fixed64 FighterMasteryData::GetJewelValue(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade) const
{
    const Fixed64 jewel = AccountJewelManager::Instance()->GetStatValue(statType);
    if (jewel <= 0)
        return jewel;
    Fixed64 bonus = GetDisplayValue(statType, applyGrade);
    if (GetStatApplyType(statType) != FighterMasteryStatApplyType::Addition)
        bonus = CharacterData->Stats.Item(GetBattleStatType(statType)) * bonus;
    return bonus * jewel;
}

Fixed64 FighterMasteryData::GetTotalDisplayValue(BattleStat battleStatType, AccountTierGrade applyGrade) const
{
    const auto withJewel = [&](FighterMasteryStatSlotType statType) {
        return GetDisplayValue(statType, applyGrade) + GetJewelValue(statType, applyGrade);
    };
    switch (battleStatType) {
    case BattleStat::MaxHP: return withJewel(FighterMasteryStatSlotType::Hp);
    case BattleStat::Attack: return withJewel(FighterMasteryStatSlotType::Attack);
    case BattleStat::Defence: return withJewel(FighterMasteryStatSlotType::Defense);
    default: return 0;
    }
}

std::string FighterMasteryData::GetValueString(FighterMasteryStatSlotType statType, AccountTierGrade applyGrade) const
{
    const float value = float(GetDisplayValue(statType, applyGrade));
    const FighterMasteryStatApplyType applyType = GetStatApplyType(statType);
    if (FighterMasteryStatData::IsDamageStat(statType) || applyType == FighterMasteryStatApplyType::Multiply)
        return core::FormatForPlayer("+{0:0.###}%", value);
    return applyType == FighterMasteryStatApplyType::Addition ? core::FormatForPlayer("+{0:0.###}", value) : "-";
}

std::string FighterMasteryData::GetJewelValueString(FighterMasteryStatSlotType statType,
                                                    AccountTierGrade applyGrade) const
{
    const Fixed64 value = GetJewelValue(statType, applyGrade);
    return value > 0 ? core::FormatForPlayer("+{0:0.##}", float(value)) : "";
}

FighterMasteryApplyStatData FighterMasteryData::MakeApplyStatData(FighterMasteryStatSlotType type,
                                                                  AccountTierGrade grade) const
{
    // The tier of this very grade names the battle stat. If it lacks the stat, the lower tiers' sum goes nowhere.
    const auto stat = GetStatData(type, grade);
    return {type, GetApplyType(type), stat ? stat->BattleStatType() : BattleStat::None, GetTotalValue(type, grade)};
}

FighterMasteryIngameData FighterMasteryData::GetIngameApplyData(AccountTierGrade applyGrade) const
{
    using enum FighterMasteryStatSlotType;
    const auto bonus = [&](FighterMasteryStatSlotType type) { return MakeApplyStatData(type, applyGrade); };
    FighterMasteryIngameData bonuses(applyGrade, bonus(Attack), bonus(Defense), bonus(Hp), bonus(Damage_Combo),
                                     bonus(Damage_Skill01), bonus(Damage_Skill02), bonus(Damage_Skill03));
    if (const auto passive = GetEquipedPassiveData(); passive && IsEquipedPassive())
        bonuses.SetPassive(passive->Type(), passive->ApplyType(), passive->ApplyValue);
    return bonuses;
}
