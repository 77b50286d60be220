#pragma once
#include "engine/math/Math.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"

#include <string>
#include <vector>

// What the engine's sources know of the program's start and of the input, beyond the public headers.
namespace engine::internal {
// The options that Application::Start was given.
const Application::Options& StartOptions();
void SetStartOptions(Application::Options options);

// One thing that was typed: a key that went down, or the text that keys have written. Unlike in Input, the key of a
// letter goes by what it writes, so that Ctrl+V is where the player's keyboard has V.
struct Stroke {
    Key key = Key::None;
    bool withControl = false;
    std::string text; // UTF-8. Backspace and Return arrive as keys, not here.

    // The text comes from an input method.
    bool isComposed = false;

    // The input method is still composing it. The next text takes its place.
    bool isUnfinished = false;
};

// Input other than the state of keys and touches. The strokes and the wheel hold for one frame.
struct Typed {
    // All that was typed since the last frame, in its order. Input shows the second press of a key in a later frame.
    std::vector<Stroke> strokes;

    Vec2 wheel;   // notches
    Vec2 pointer; // pixels from the bottom left
};

Typed& TypedNow();

// Like Input::PutKey, for text.
void PutText(std::string text);

// Puts a text of an input method.
void PutComposedText(std::string text);

// Does so before the key that went down last, which has ended its composition.
void PutComposedTextBeforeKey(std::string text);

// Puts what an input method has composed so far.
void PutUnfinishedText(std::string text);

// Whether a frame to come still has to take a change of this key.
bool IsChanging(Key key);
} // namespace engine::internal
