#pragma once
#include "engine/base/Fwd.h"

#include <cstdint>

// The mask of a track or item that takes part in every layer.
inline constexpr int32_t AllCutsceneLayers = -1;

// Whether the nearest SimpleCutscene above `part` plays one of the layers in `applyLayer`. False when there is none.
bool IsInPlayingLayer(const Component& part, int32_t applyLayer);
