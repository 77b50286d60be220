#pragma once
#include <cstdint>
#include <functional>

// Slow motion. The newest request sets the engine's time scale, which goes back when none is left.
class TimeScaler {
public:
    static constexpr float DefaultTimeScale = 1;

    static uint32_t StartScale(float scale, float duration, std::function<void()> ended = {}); // answers its id
    static void EndScale(float recoveryScale);                                                 // ends what is over
    static void EndScale(uint32_t uid, float recoveryScale); // ends that one before its time, without a word to it
    static void RemoveAll();                                 // the same with all

    static void Update() { EndScale(DefaultTimeScale); }

    static int32_t DataCount();
};
