#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A text of a group of loading tips. Nothing reads these rows yet.
struct LoadingTipTextGroupProto {
    int32_t loadingtipTextGroupIndex = 0;
    int32_t loadingtipTextGroup = 0;
    std::string loadingtipNameTag;

    int32_t index() const { return loadingtipTextGroupIndex; }

    // Nothing calls this yet.
    std::string LoadingtipName() const;

    FIELDS(LoadingTipTextGroupProto, (2, loadingtipTextGroupIndex), (3, loadingtipTextGroup), (4, loadingtipNameTag))
};
} // namespace TAV::Table::Protocol
