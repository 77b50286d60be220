#pragma once
#include "core/ids.h"

struct QuickMenuInfo;

namespace TAV::Table::Protocol {
// A button of the quick menu. Nothing reads sortOrder.
struct QuickMenuProto {
    int32_t quickMenuIndex = 0;
    int32_t unused = 0; // 1 = not shown
    int32_t sortOrder = 0;
    std::string quickMenuName;
    std::string quickMenuIcon;
    std::string moveTargetList;
    int32_t contentsUnlock = 0;

    int32_t index() const { return quickMenuIndex; }

    QuickMenuInfo ToQuickMenuInfo() const;

    // Returns the "new" mark that a button with this target carries.
    static NewMarkUIType SetNewMarkUIType(ShortCutType type);

    FIELDS(QuickMenuProto, (2, quickMenuIndex), (3, unused), (4, sortOrder), (5, quickMenuName), (6, quickMenuIcon),
           (7, moveTargetList), (8, contentsUnlock))
};
} // namespace TAV::Table::Protocol
