#pragma once
#include <cstdint>

namespace engine::internal {
// The place of a layer among the `front` layers of DefineLayers: highest for the topmost, 0 for all other layers.
int32_t FrontPlace(int32_t layer);
} // namespace engine::internal
