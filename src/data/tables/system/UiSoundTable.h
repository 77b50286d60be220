#pragma once
#include "core/ids.h"
#include "data/tables/BaseTable.h"
#include "data/tables/system/UiSoundProto.h"

namespace TableData {
// Lists the sounds of the user interface. Using this table never loads it: it is empty until the load queue fills it.
struct UiSoundTable : BaseTableList<UiSoundTable, UiSoundProto> {
    using BaseTableList::Find;

    static const Row* Find(UISoundFileType fileType) { return Find(static_cast<int32_t>(fileType)); }

    // Returns an empty string for an unknown sound.
    static std::string GetPath(UISoundFileType fileType);

protected:
    void OnTableLoad() override {}
};
} // namespace TableData
