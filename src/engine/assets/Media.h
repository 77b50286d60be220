#pragma once

namespace engine {
// How much of the pictures and sounds a program loads.
struct Media {
    // For a program without a window, at which nobody ever looks: until the game restarts, pictures keep only their
    // size, and sounds their length. That saves much memory and time. A saved frame shows boxes in place of pictures.
    static void Skip();

    static bool IsSkipped();
};
} // namespace engine
