#pragma once
#include <string_view>

namespace engine {
enum class ScreenOrientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation };

// How a phone's screen may turn. The engine keeps these settings, and a desktop's window does not act on them.
struct ScreenRotation {
    static ScreenRotation& Current();

    std::string_view OrientationName() const;

    ScreenOrientation orientation = ScreenOrientation::AutoRotation;

    // The directions that automatic rotation may take.
    bool autorotateToLandscapeLeft = true;
    bool autorotateToLandscapeRight = true;
    bool autorotateToPortrait = false;
    bool autorotateToPortraitUpsideDown = false;

    bool operator==(const ScreenRotation&) const = default;
};
} // namespace engine
