#pragma once
#include <cstdint>
#include <functional>

// Keeps the requests for slow motion. The newest request sets the engine's time scale, and that scale holds until all
// requests have ended.
class TimeScaler {
public:
    static constexpr float DefaultTimeScale = 1;

    // Sets the time scale for `duration` unscaled seconds, and returns the id of the request. `ended` is called when
    // the request expires, but not when it is cancelled.
    //
    // While a round runs, a scale of 0 or less counts as 1, and the duration is counted in simulated frames, 30 to the
    // second. A round has 60 a second, so that is only half of `duration`.
    static uint32_t StartScale(float scale, float duration, std::function<void()> ended = {});

    // Removes the expired requests and calls their callbacks. When no request is left, sets the time scale to
    // `recoveryScale`, even if other code had set the scale.
    static void EndScale(float recoveryScale);

    // Cancels one request without calling its callback, then runs EndScale(recoveryScale). Does nothing for an unknown
    // id.
    static void EndScale(uint32_t uid, float recoveryScale);

    // Cancels all requests without calling their callbacks, and sets the time scale to 1.
    static void RemoveAll();

    // Call this every frame: requests don't expire by themselves.
    static void Update() { EndScale(DefaultTimeScale); }

    // Returns the number of requests that have not been removed yet. Nothing calls this yet.
    static int32_t DataCount();
};
