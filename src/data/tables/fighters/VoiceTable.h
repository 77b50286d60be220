#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/VoiceProto.h"

namespace TableData {
// Lists what the fighters say outside of fights. Nothing reads this table yet.
struct VoiceTable : BaseTableList<VoiceTable, VoiceProto> {};
} // namespace TableData
