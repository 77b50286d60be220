#pragma once
// The program as it ships, and what a player does with it: looks for a text, taps on it, waits.
#include "app/startup/FirstScene.h"
#include "engine/scene/World.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/InstalledContent.h"

inline void Frames(int32_t count)
{
    for (; count > 0; --count)
        Application::Step();
}

inline void OpenProgram()
{
    StartEngineOnContent();
    OpenFirstScene(peers::StartInstalled(TestContent().delivery));
    Frames(15);
}

// Where a label with this text can be tapped.
inline std::optional<Vec2> PlaceOf(std::string_view text)
{
    for (const Ref<Text>& label : World::FindAll<Text>()) {
        if (label->text != text)
            continue;
        const std::array<Vec3, 4> corners = label->object->Get<RectTransform>()->WorldCorners();
        return Vec2{(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
    }
    return {};
}

// False when there is no such label.
inline bool Tap(std::string_view text)
{
    const std::optional<Vec2> place = PlaceOf(text);
    if (!place)
        return false;
    Input::PutTouch(0, *place, true);
    Frames(2);
    Input::PutTouch(0, *place, false);
    Frames(2);
    return true;
}
