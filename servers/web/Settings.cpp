#include "servers/web/Settings.h"

namespace servers {
using TableData::SettingValue;
using TAV::Table::Protocol::ConfigProto;

const ConfigProto& SettingOf(ServerTables& tables, ConfigType key)
{
    static const ConfigProto missing;
    const auto matches = [&](const ConfigProto& row) { return row.configIndex == static_cast<int32_t>(key); };
    const ConfigProto* row = tables.Find<ConfigProto>("ConfigTable", matches);
    return row ? *row : missing;
}

int32_t IntSetting(ServerTables& tables, ConfigType key, int32_t fallback)
{
    return SettingValue(SettingOf(tables, key).value1).asInt.value_or(fallback);
}

int32_t IntSetting2(ServerTables& tables, ConfigType key, int32_t fallback)
{
    return SettingValue(SettingOf(tables, key).value2).asInt.value_or(fallback);
}

int32_t PositiveSetting(ServerTables& tables, ConfigType key, int32_t fallback)
{
    const int32_t value = IntSetting(tables, key, fallback);
    return value < 1 ? fallback : value;
}

float FloatSetting(ServerTables& tables, ConfigType key, float fallback)
{
    return SettingValue(SettingOf(tables, key).value1).asFloat.value_or(fallback);
}
} // namespace servers
