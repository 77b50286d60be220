#pragma once
#include "engine/math/Math.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"

#include <string>

// What the engine's sources know of the program's start and of the input, beyond the public headers.
namespace engine::internal {
// The options that Application::Start was given.
const Application::Options& StartOptions();
void SetStartOptions(Application::Options options);

// Input other than keys and touches. The text and the wheel hold for one frame.
struct Typed {
    // UTF-8. Backspace and Return arrive as keys, not here.
    std::string text;

    Vec2 wheel;   // notches
    Vec2 pointer; // pixels from the bottom left
};

Typed& TypedNow();

// Whether a frame to come still has to take a change of this key.
bool IsChanging(Key key);
} // namespace engine::internal
