#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The names of a controller's stat. Nothing reads these rows yet.
struct ControllerStatProto {
    int32_t controllerStatIndex = 0;
    int32_t unused = 0;
    std::string statIcon;
    std::string statName;
    std::string statShortName;

    int32_t index() const { return controllerStatIndex; }

    // Nothing calls these yet.

    bool Used() const { return unused == 0; }

    std::string Name() const;
    std::string ShortName() const;

    FIELDS(ControllerStatProto, (2, controllerStatIndex), (3, unused), (4, statIcon), (5, statName), (6, statShortName))
};
} // namespace TAV::Table::Protocol
