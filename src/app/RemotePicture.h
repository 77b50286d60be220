#pragma once
#include "engine/Object.h"

#include <string_view>

// Shows a picture by name once it is there: until then, and when it can't be had, the image is hidden.
void RemotePicture(RawImage* image, std::string_view name);
