#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/CameraSetProto.h"

namespace TableData {
// Lists the sets of battle cameras. An unknown index stands for the default set. Nothing reads this table yet.
struct CameraSetTable : BaseTableList<CameraSetTable, CameraSetProto> {
    static std::string GetCameraTemplateFullPath(int32_t index);
    static std::string GetCameraName(int32_t index);
};
} // namespace TableData
