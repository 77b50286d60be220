#pragma once
#include "engine/base/Object.h"

#include <string_view>

// Loads the picture called `name` into `image`. The image's object is hidden while the picture loads, and stays hidden
// when loading fails. Does nothing when `image` is null.
void RemotePicture(RawImage* image, std::string_view name);
