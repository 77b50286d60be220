#include "data/tables/system/ConfigTable.h"

#include "core/ids/controls.h"
#include "core/text/Global.h"
#include "data/tables/ColumnText.h"

#include <cmath>

namespace TableData {
static const ConfigProto noConfigRow;

void ConfigTable::OnDataLoadFinished()
{
    m_values.clear();
    for (const Row& row : Rows())
        m_values.push_back({SettingValue(row.value1), SettingValue(row.value2)});
}

const std::string& ConfigTable::GetValue(ConfigType key)
{
    const Row* row = InternalFind(key);
    return (row ? *row : noConfigRow).value1;
}

const std::string& ConfigTable::GetValue2(ConfigType key)
{
    const Row* row = InternalFind(key);
    return (row ? *row : noConfigRow).value2;
}

// A number that no decimal can hold counts as unreadable.
static core::Decimal ConfigDecimal(ConfigType key, float fallback)
{
    const float value = ConfigTable::GetFloat(key, fallback);
    return core::Decimal(std::abs(value) < 7.9e28f ? value : fallback);
}

core::Decimal ConfigTable::BlackDia2USD()
{
    return ConfigDecimal(ConfigType::BlackDiamondToUSD, 0.05f);
}

core::Decimal ConfigTable::FM2ZRTMinFee()
{
    return ConfigDecimal(ConfigType::FM2ZRTMinFee, 0.001f);
}

void ConfigTable::APRecoverInfo(int32_t& cost, int32_t& recoverCount)
{
    recoverCount = GetInt(ConfigType::APRecoverCost, 1);
    cost = GetInt2(ConfigType::APRecoverCost, 1);
}

void ConfigTable::NicknameChangePrice(GoodsType& goodsType, int32_t& goodsIndex, int32_t& amount)
{
    const auto goods = SplitColumn(GetValue(ConfigType::NicknameChangeGoodsTypeIndex), ';');
    const bool isGiven = goods.size() >= 2;
    goodsType = static_cast<GoodsType>(isGiven ? IntOrZero(goods[0]) : 1);
    goodsIndex = isGiven ? IntOrZero(goods[1]) : 10001;
    amount = GetInt(ConfigType::NicknameChangeGoodsAmount, 100);
}

int32_t ConfigTable::GetDefaultKeyboardSetting(KeySettingType type)
{
    static constexpr std::pair<KeySettingType, ConfigType> keys[] = {
        {KeySettingType::Left, ConfigType::KeyboardSettingDefault_Left},
        {KeySettingType::Right, ConfigType::KeyboardSettingDefault_Right},
        {KeySettingType::Combo, ConfigType::KeyboardSettingDefault_Combo},
        {KeySettingType::SkillA, ConfigType::KeyboardSettingDefault_Active1},
        {KeySettingType::SkillB, ConfigType::KeyboardSettingDefault_Active2},
        {KeySettingType::SkillC, ConfigType::KeyboardSettingDefault_Active3},
        {KeySettingType::Finish, ConfigType::KeyboardSettingDefault_Finish},
        {KeySettingType::Ultimate, ConfigType::KeyboardSettingDefault_Ultimate},
        {KeySettingType::EscapeSkill, ConfigType::KeyboardSettingDefault_Escape},
        {KeySettingType::Guard, ConfigType::KeyboardSettingDefault_Guard},
        {KeySettingType::Roll, ConfigType::KeyboardSettingDefault_Roll},
        {KeySettingType::MaxModeSkill, ConfigType::KeyboardSettingDefault_MaxMode},
    };
    for (const auto& [action, key] : keys)
        if (action == type)
            return GetInt(key, 0);
    return 0;
}

// --- Nothing calls these yet ---

bool ConfigTable::TryGetInt(ConfigType key, int32_t& value)
{
    const std::optional<int32_t> parsed = Parsed(key, 0).asInt;
    value = parsed.value_or(0);
    return parsed.has_value();
}

int32_t ConfigTable::IsBlackFridayPresent(int32_t itemIndex)
{
    for (std::string_view present : SplitColumn(GetValue(ConfigType::Temp_BlackFridayPresent), ',')) {
        const auto pieces = SplitColumn(present, ';');
        int32_t item = 0;
        int32_t number = 0;
        if (pieces.size() >= 2 && Ombrine::Global::TryParseInt(pieces[0], item) && item == itemIndex &&
            Ombrine::Global::TryParseInt(pieces[1], number))
            return number;
    }
    return 0;
}
} // namespace TableData
