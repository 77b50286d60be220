#include "data/tables/battle/CameraSetTable.h"

#include "core/io/PathUtil.h"
#include "core/text/StringDefine.h"

namespace TableData {
// --- Nothing calls these yet ---

std::string CameraSetTable::GetCameraTemplateFullPath(int32_t index)
{
    const Row* row = Find(index);
    return row ? row->CameraSetTemplate() : std::string(StringDefine::DefaultInGameCameraPath);
}

std::string CameraSetTable::GetCameraName(int32_t index)
{
    return Ombrine::Path::GetFileName(GetCameraTemplateFullPath(index));
}
} // namespace TableData
