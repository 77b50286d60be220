// Stands in for the parts of the account's state that wait for the records of the data model.
#include "core/diagnostics/NotBuilt.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/AssetList.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/fighters/FatigueChecker.h"
#include "economy/fighters/FatigueUpdater.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "economy/inventory/AccountIconManager.h"
#include "economy/inventory/GoodsManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/jewels/AccountJewelManager.h"
#include "economy/jewels/ControllerJewelManager.h"

FatigueChecker::FatigueChecker(int32_t)
{
    NotBuilt("FatigueChecker::FatigueChecker");
}

std::shared_ptr<GameData::Item> ItemInventory::Get(int32_t)
{
    return NotBuilt("ItemInventory::Get", nullptr);
}

int32_t ItemInventory::GetItemCount(int32_t)
{
    return NotBuilt("ItemInventory::GetItemCount", 0);
}

void ItemInventory::Initialize()
{
    return NotBuilt("ItemInventory::Initialize");
}

void ItemInventory::UseItem(int32_t)
{
    return NotBuilt("ItemInventory::UseItem");
}

void ItemInventory::UseItem(const GameData::Item&)
{
    return NotBuilt("ItemInventory::UseItem");
}

ItemInventory::Items ItemInventory::GetTimeLimitDrawsNearItemAllObject()
{
    return NotBuilt("ItemInventory::GetTimeLimitDrawsNearItemAllObject", Items());
}

std::vector<int32_t> ItemInventory::GetTimeLimitRemoveItemAll()
{
    return NotBuilt("ItemInventory::GetTimeLimitRemoveItemAll", std::vector<int32_t>());
}

std::shared_ptr<GameData::Item>* ItemInventory::GetTimeLimitItemObject()
{
    return NotBuilt("ItemInventory::GetTimeLimitItemObject", nullptr);
}

bool GoodsManager::IsFirstAcquire(GoodsType, int32_t) const
{
    return NotBuilt("GoodsManager::IsFirstAcquire", false);
}

void CharacterCardManager::Initialize()
{
    return NotBuilt("CharacterCardManager::Initialize");
}

CharacterCardManager::Card CharacterCardManager::GetCharacterCard(int32_t) const
{
    return NotBuilt("CharacterCardManager::GetCharacterCard", nullptr);
}

CharacterCardManager::Card CharacterCardManager::RandomPick() const
{
    return NotBuilt("CharacterCardManager::RandomPick", nullptr);
}

std::vector<CharacterCardManager::Card> CharacterCardManager::GetCharacterCards(std::span<const int32_t>) const
{
    return NotBuilt("CharacterCardManager::GetCharacterCards", std::vector<Card>());
}

bool CharacterCardManager::CheckFatigue(int32_t, int32_t) const
{
    return NotBuilt("CharacterCardManager::CheckFatigue", false);
}

void FatigueChecker::UpdateFatigueValue(std::span<const std::shared_ptr<CharacterData::Character>>)
{
    return NotBuilt("FatigueChecker::UpdateFatigueValue");
}

void FighterMasteryManager::EquipPassive(const CharacterData::Character&)
{
    return NotBuilt("FighterMasteryManager::EquipPassive");
}

void FighterMasteryManager::SetSelectPassiveData(const FighterMasteryData&, int32_t)
{
    return NotBuilt("FighterMasteryManager::SetSelectPassiveData");
}

void FighterMasteryManager::SetSelectPassiveData(std::shared_ptr<FighterMasteryPassiveData>)
{
    return NotBuilt("FighterMasteryManager::SetSelectPassiveData");
}

void AccountIconManager::SetApplyData(const profileInfo&)
{
    return NotBuilt("AccountIconManager::SetApplyData");
}

Fixed64 AccountJewelManager::GetStatValue(FighterMasteryStatSlotType) const
{
    return NotBuilt("AccountJewelManager::GetStatValue", Fixed64());
}

Fixed64 AccountJewelManager::GetAccountJewelStatRate(AccountJewelStatType) const
{
    return NotBuilt("AccountJewelManager::GetAccountJewelStatRate", Fixed64());
}

int32_t AccountJewelManager::GetSubJewelLevel(AccountJewelStatType) const
{
    return NotBuilt("AccountJewelManager::GetSubJewelLevel", 0);
}

std::shared_ptr<GameData::ControllerJewelData> ControllerJewelManager::GetControllerJewelData(int64_t)
{
    return NotBuilt("ControllerJewelManager::GetControllerJewelData", nullptr);
}

float CurrencyManager::Get(CurrencyType) const
{
    return NotBuilt("CurrencyManager::Get", 0.0f);
}

bool CurrencyManager::CheckNeedCurrency(CurrencyType, double) const
{
    return NotBuilt("CurrencyManager::CheckNeedCurrency", false);
}

void ControllerItemManager::OnFrame()
{
    return NotBuilt("ControllerItemManager::OnFrame");
}
