#pragma once
#include "engine/scene/Component.h"

namespace engine {
// The base of a ScrollGrid's cells. A derived class adds `void UpdateContent(const Item&)`.
// Cells are reused for other entries, so UpdateContent has to set everything that differs between entries.
struct GridCell : Component {
    // The index of the entry that the cell shows. The grid sets it before calling UpdateContent.
    int32_t index = -1;

    FIELDS_OF(GridCell, Component, index)

private:
    void OnAttached() override;
};
} // namespace engine
