#pragma once
#include "engine/system/Input.h"

#include <vector>

// The fingers on the screen in this frame, as plain records. The mouse counts as a finger.
struct InputUtils {
    struct Touch {
        int32_t fingerId = 0;
        engine::Touch::Phase phase = engine::Touch::Phase::Began;
        Vec2 position;      // pixels from the bottom left
        Vec2 deltaPosition; // pixels since the last frame
    };

    static int32_t touchCount() { return static_cast<int32_t>(Input::Touches().size()); }

    // Throws std::out_of_range unless the index is below touchCount.
    static Touch GetTouch(int32_t index)
    {
        const engine::Touch& touch = Input::Touches().at(index);
        return {touch.finger, touch.phase, touch.position, touch.delta};
    }

    static std::vector<Touch> touches()
    {
        std::vector<Touch> all;
        for (int32_t i = 0; i < touchCount(); ++i)
            all.push_back(GetTouch(i));
        return all;
    }
};
