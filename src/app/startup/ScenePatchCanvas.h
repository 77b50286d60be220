#pragma once
#include "engine/scene/Component.h"

// The screen that shows the progress of the first downloads.
class ScenePatchCanvas : public Component {
public:
    // Returns false when the screen does not exist.
    static bool SetProgress(float fraction);
};
