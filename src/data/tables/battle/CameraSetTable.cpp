#include "data/tables/battle/CameraSetTable.h"

#include "core/io/PathUtil.h"

namespace TableData {
std::string CameraSetTable::GetCameraTemplateFullPath(int32_t index)
{
    const Row* row = Find(index);
    return row ? row->CameraSetTemplate() : "Prefabs/Camera/Camera_InGame_Default";
}

std::string CameraSetTable::GetCameraName(int32_t index)
{
    return Ombrine::Path::GetFileName(GetCameraTemplateFullPath(index));
}
} // namespace TableData
