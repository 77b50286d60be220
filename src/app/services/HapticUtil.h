#pragma once
#include <cstdint>

// Makes the device vibrate. Where the vibrator can't be reached nothing happens, and the next request tries again.
struct HapticUtil {
    // Reaches the vibrator, unless that has succeeded before.
    static void Init();

    // Vibrates whatever the player's option says.
    static void Vibrate(int64_t milliseconds);

    // A long pulse, which follows the Vibrate option.
    static void VibratePeek();

    // A short pulse, which follows the Vibrate option. Nothing calls this yet.
    static void VibratePop();
};
