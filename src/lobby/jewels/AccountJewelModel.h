#pragma once
#include "core/ids.h"
#include "core/ids/goods.h"
#include "economy/jewels/AccountJewelManager.h"

#include <optional>

// One of the three ways to pay for a sub jewel's next level.
struct AccountJewelMaterial {
    static constexpr int32_t OptionCount = 3;

    // Returns nothing when the table has no such price for the step up from this level.
    static std::optional<AccountJewelMaterial> Of(int32_t jewelLevel, int32_t option);

    // Anything but an item or a currency counts as not owned.
    bool IsShort() const;

    AccountJewelEnchantCostType type{};
    int32_t index = 0;
    int32_t count = 0;
};

// What the jewel screen knows during one visit.
class AccountJewelModel {
public:
    AccountJewelModel();

    // Takes the levels from the AccountJewelManager.
    void SetAccountJewelData();

    // The choice is kept in the local settings.
    void SetMaterialSlotIndex(int32_t option);

    // Returns null while the main jewel is selected.
    const GameData::AccountJewelStatData* GetSelectAccountSubJewel() const;

    // Counts the sub jewels that have reached the main jewel's level.
    int32_t GetSubJewelMaxLevelCount() const;
    int32_t GetMainJewelNextLevel() const;

    AccountJewelStatType SelectType = AccountJewelStatType::Main;
    int32_t MainJewelLevel = 0;
    bool IsMainJewelMaxLevel = false;

    // The total mastery level that the main jewel's next level needs.
    int32_t UnLockMasteryLevel = 0;
    int32_t MaterialSlotIndex = 0; // 0 to 2
    AccountJewelManager::SubJewelList SubJewels;
};
