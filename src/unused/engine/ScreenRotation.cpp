#include "unused/engine/ScreenRotation.h"

#include "engine/base/Reset.h"

namespace engine {
static ScreenRotation s_screenRotation;
static const bool s_resetsScreenRotation = OnReset([] { s_screenRotation = {}; }, true);

ScreenRotation& ScreenRotation::Current()
{
    return s_screenRotation;
}

std::string_view ScreenRotation::OrientationName() const
{
    static constexpr std::string_view names[] = {"Portrait", "PortraitUpsideDown", "LandscapeLeft", "LandscapeRight",
                                                 "AutoRotation"};
    return names[static_cast<size_t>(orientation)];
}
} // namespace engine
