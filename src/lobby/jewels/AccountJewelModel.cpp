#include "lobby/jewels/AccountJewelModel.h"

#include "app/settings/LocalPrefsManager.h"
#include "core/ids/account.h"
#include "data/model/account/MyInfo.h"
#include "data/model/equipment/AccountJewelStatData.h"
#include "data/tables/fighters/AccountJewelCostTable.h"
#include "data/tables/fighters/AccountJewelLevelTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/inventory/ItemInventory.h"

#include <algorithm>

std::optional<AccountJewelMaterial> AccountJewelMaterial::Of(int32_t jewelLevel, int32_t option)
{
    const AccountJewelCostProto* row = TableData::AccountJewelCostTable::GetJewelCostTable(jewelLevel);
    if (!row || option < 0 || option >= OptionCount || row->MaterialType()[option] == AccountJewelEnchantCostType::None)
        return std::nullopt;
    return AccountJewelMaterial{row->MaterialType()[option], row->MaterialIndex()[option],
                                row->MaterialCount()[option]};
}

bool AccountJewelMaterial::IsShort() const
{
    switch (type) {
    case AccountJewelEnchantCostType::Item: return MyInfo::ItemInventory()->GetItemCount(index) < count;
    case AccountJewelEnchantCostType::Currency:
        return CurrencyManager::Instance()->Get(static_cast<CurrencyType>(index)) < static_cast<float>(count);
    default: return count > 0;
    }
}

AccountJewelModel::AccountJewelModel()
{
    const int32_t stored = LocalPrefsManager::GetAccountJewelMaterial();
    if (stored >= 0 && stored < AccountJewelMaterial::OptionCount)
        MaterialSlotIndex = stored;
}

void AccountJewelModel::SetAccountJewelData()
{
    SubJewels = AccountJewelManager::Instance()->GetSubJewelList();
    MainJewelLevel = AccountJewelManager::Instance()->AccountMainJewelLevel;
    IsMainJewelMaxLevel = TableData::AccountJewelLevelTable::IsMainJewelMaxLevel(MainJewelLevel);
    UnLockMasteryLevel = TableData::AccountJewelLevelTable::GetUnlockMainJewelMasteryLevel(MainJewelLevel);
}

void AccountJewelModel::SetMaterialSlotIndex(int32_t option)
{
    MaterialSlotIndex = option;
    LocalPrefsManager::SetAccountJewelMaterial(option);
}

const GameData::AccountJewelStatData* AccountJewelModel::GetSelectAccountSubJewel() const
{
    const auto found = std::ranges::find(SubJewels, SelectType, &GameData::AccountJewelStatData::Type);
    return found == SubJewels.end() ? nullptr : found->get();
}

int32_t AccountJewelModel::GetSubJewelMaxLevelCount() const
{
    return static_cast<int32_t>(std::ranges::count(SubJewels, MainJewelLevel, &GameData::AccountJewelStatData::Level));
}

int32_t AccountJewelModel::GetMainJewelNextLevel() const
{
    return TableData::AccountJewelLevelTable::GetMainJewelNextLevel(MainJewelLevel);
}
