#include "data/tables/system/UiSoundTable.h"

namespace TableData {
std::string UiSoundTable::GetPath(UISoundFileType fileType)
{
    const Row* row = Find(fileType);
    return row ? row->uiSoundPath : "";
}
} // namespace TableData
