#pragma once
// How the servers read ConfigTable: as the client does in data/tables/system/ConfigTable.h. A setting is found by its
// number. The fallback counts when there is no row, or its text is no number; pass that of the client, so that the
// servers take what the client shows.
#include "core/ids/tables.h"
#include "data/tables/SettingValue.h"
#include "data/tables/system/ConfigProto.h"
#include "servers/web/ServerTables.h"

namespace servers {
using ConfigType = ids::TableData_ConfigType;

// Both texts are empty when there is no row.
const TAV::Table::Protocol::ConfigProto& SettingOf(ServerTables& tables, ConfigType key);

// The one that ends in 2 reads the second text, the others the first.
int32_t IntSetting(ServerTables& tables, ConfigType key, int32_t fallback = 0);
int32_t IntSetting2(ServerTables& tables, ConfigType key, int32_t fallback = 0);
float FloatSetting(ServerTables& tables, ConfigType key, float fallback = 0);

// A number below 1 counts as missing.
int32_t PositiveSetting(ServerTables& tables, ConfigType key, int32_t fallback);
} // namespace servers
