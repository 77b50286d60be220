#pragma once
#include "core/ids.h"
#include "core/ids/tables.h"
#include "core/math/Decimal.h"
#include "data/tables/BaseTable.h"
#include "data/tables/SettingValue.h"
#include "data/tables/system/ConfigProto.h"

namespace TableData {
using ConfigType = ids::TableData_ConfigType;

// Holds the values that the operators tune without a new client. Each key has two texts. A getter answers its fallback
// when the key has no row or the text is not of the type asked for.
struct ConfigTable : BaseTableDic<ConfigTable, ConfigProto> {
    // Rows are reached by their ConfigType only.
    static const Row* Find(int32_t) = delete;

    static const Row* InternalFind(ConfigType key) { return BaseTableDic::Find(static_cast<int32_t>(key)); }

    static bool ExistValue(ConfigType key) { return InternalFind(key); }

    // The getters that end in 2 read `value2`, the others `value1`. A key without a row has empty texts.
    static const std::string& GetValue(ConfigType key);
    static const std::string& GetValue2(ConfigType key);

    static int32_t GetInt(ConfigType key, int32_t fallback = 0) { return Parsed(key, 0).asInt.value_or(fallback); }

    static int64_t GetLong(ConfigType key, int64_t fallback = 0) { return Parsed(key, 0).asLong.value_or(fallback); }

    static float GetFloat(ConfigType key, float fallback = 0) { return Parsed(key, 0).asFloat.value_or(fallback); }

    static double GetDouble(ConfigType key, double fallback = 0) { return Parsed(key, 0).asDouble.value_or(fallback); }

    static int32_t GetInt2(ConfigType key, int32_t fallback = 0) { return Parsed(key, 1).asInt.value_or(fallback); }

    // How many characters the title of a controller leaves out at the end of its token id.
    static int32_t GetControllerItemTokenIdLength() { return GetInt(ConfigType::ControllerItemTokenIdLength, 0); }

    static bool BlockFunctionCommunity() { return GetInt(ConfigType::BlockFunctionCommunity, 0) == 1; }

    static int32_t RecentsRecordCount() { return GetInt(ConfigType::RecentsRecordCount, 0); }

    static int32_t GetBattleHistoryCount() { return GetInt(ConfigType::BattleHistoryCount, 20); }

    static int32_t AccountMaxLevel() { return GetInt(ConfigType::AccountMaxLevel, 100); }

    static int32_t FighterMaxLevel() { return GetInt(ConfigType::FighterMaxLevel, 10); }

    static int32_t FighterFatigueMax() { return GetInt(ConfigType::FighterFatigueMax, 100); }

    static int32_t FighterExtraFatigueMax() { return GetInt(ConfigType::FighterExtraFatigueMax, 200); }

    static int32_t AccountFatigueMax() { return GetInt(ConfigType::AccountFatigueMax, 300); }

    static int32_t MaxPostOnPage() { return GetInt(ConfigType::MaxPostOnPage, 10); }

    static int32_t NicknameFreeChangeMax() { return GetInt(ConfigType::NicknameFreeChangeMaxCount, 1); }

    static int32_t GetExchnageMasteryPoint() { return GetInt(ConfigType::ExchangeMasteryPoint, 0); }

    static int32_t GetBattlePassUpgradeNotiTime() { return GetInt(ConfigType::BattlePassUpgradeNotiTime, 0); }

    static int32_t MatchingAcceptLimitSec() { return GetInt(ConfigType::MatchingAcceptLimitTime, 5); }

    static int32_t MatchingEstimatedSec() { return GetInt(ConfigType::MatchingEstimatedSec, 30); }

    static bool UseMatchingConfirmPopup() { return GetInt(ConfigType::UseMatchingConfirmPopup, 1) == 1; }

    static int32_t NetworkStateGreenLatency() { return GetInt(ConfigType::MatchingImprovementNetworkStateGreen, 50); }

    static int32_t NetworkStateYellowLatency()
    {
        return GetInt(ConfigType::MatchingImprovementNetworkStateYellow, 100);
    }

    static int32_t NetworkStateOrangeLatency()
    {
        return GetInt(ConfigType::MatchingImprovementNetworkStateOrange, 150);
    }

    static int32_t GetControllerItemMintMaxCount() { return GetInt(ConfigType::ControllerItemMintMaxCount, 0); }

    static int32_t GetControllerItemMintableLevel() { return GetInt(ConfigType::ControllerItemMintableLevel, 0); }

    static int32_t GetControllerItemDurabilityMax() { return GetInt(ConfigType::ControllerItemDurabilityMax, 0); }

    static float GetControllerItemDurabilityDecreaseMin()
    {
        return GetFloat(ConfigType::ControllerItemDurabilityDecreaseMin, 0);
    }

    static float GetControllerItemDurabilityDecrease1()
    {
        return GetFloat(ConfigType::ControllerItemDurabilityDecrease1, 0);
    }

    static float GetControllerItemDurabilityDecrease2()
    {
        return GetFloat(ConfigType::ControllerItemDurabilityDecrease2, 0);
    }

    static float GetControllerItemDurabilityDecrease3()
    {
        return GetFloat(ConfigType::ControllerItemDurabilityDecrease3, 0);
    }

    static float GetControllerItemDurabilityDecrease4()
    {
        return GetFloat(ConfigType::ControllerItemDurabilityDecrease4, 0);
    }

    static float GetControllerItemRepairValue() { return GetFloat(ConfigType::ControllerItemRepairValue, 0); }

    static int32_t GetControllerItemRepairPriceIndex() { return GetInt(ConfigType::ControllerItemRepairPriceIndex, 0); }

    static int32_t RecommandControllerItemRepaireValue()
    {
        return GetInt(ConfigType::RecommandControllerItemRepairValue, 10);
    }

    static int32_t ControllerBoxBuyTimeSec() { return GetInt(ConfigType::ControllerBoxBuyTime, 100); }

    static int32_t TokenExchangeGroupIndex() { return GetInt(ConfigType::TokenExchangeGroupIndex, 10001); }

    static int32_t FM2ZRTFEERATIO() { return GetInt(ConfigType::FM2ZRTFEERATIO, 2000); }

    static int32_t ZRT2USDRefreshSec() { return GetInt(ConfigType::ZRT2USDRefreshSec, 60); }

    static int32_t ZRTExchangeMin() { return GetInt(ConfigType::ZRTExchangeMin, 100); }

    static int32_t DailyExchangeMax() { return GetInt(ConfigType::DailyExchangeMax, 0); }

    static const std::string& ControllerItemPath() { return GetValue(ConfigType::ControllerItemPath); }

    static core::Decimal BlackDia2USD();
    static core::Decimal FM2ZRTMinFee();

    // Gives the price of one purchase of action points, and the points gained by it.
    static void APRecoverInfo(int32_t& cost, int32_t& recoverCount);

    static void NicknameChangePrice(GoodsType& goodsType, int32_t& goodsIndex, int32_t& amount);

    // Returns the key code that the operators chose for an action, or 0 when the built-in key applies.
    static int32_t GetDefaultKeyboardSetting(KeySettingType type);

    void OnDataLoadFinished() override;

    // Nothing calls these yet.

    // Sets `value` to 0 when the answer is false.
    static bool TryGetInt(ConfigType key, int32_t& value);

    // Returns the number that the sale's list gives to an item, or 0 for an item that is not listed.
    static int32_t IsBlackFridayPresent(int32_t itemIndex);

    static bool HasData(ConfigType key) { return ExistValue(key); }

    static int64_t GetLong2(ConfigType key, int64_t fallback = 0) { return Parsed(key, 1).asLong.value_or(fallback); }

    static float GetFloat2(ConfigType key, float fallback = 0) { return Parsed(key, 1).asFloat.value_or(fallback); }

    static double GetDouble2(ConfigType key, double fallback = 0) { return Parsed(key, 1).asDouble.value_or(fallback); }

    static int32_t GetIntWithError(ConfigType key, int32_t fallback) { return GetInt(key, fallback); }

    static bool BlockFunctionDeviceChange() { return GetInt(ConfigType::BlockFunctionApparatusChange, 0) == 1; }

    static bool IsSmartPhoneProfileOn() { return GetInt(ConfigType::SmartPhoneProfileOnOff, 0) == 1; }

private:
    static const SettingValue& Parsed(ConfigType key, size_t column)
    {
        const ConfigTable& table = Instance();
        const int32_t position = table.m_positions.Find(static_cast<int32_t>(key));
        return position == RowIndex::Missing ? SettingValue::None : table.m_values[position][column];
    }

    // Both values of each row, in the order of the rows.
    std::vector<std::array<SettingValue, 2>> m_values;
};
} // namespace TableData
