#pragma once
#include "core/math/FloatCompare.h"

// Turns a frame into a normalised time. On a timeline without length every frame is at 0.
inline float FrameToTime(float frame, float totalFrame)
{
    return FloatCompare::LessOrEqualTo(totalFrame, 0.0001f) ? 0 : frame / totalFrame;
}
