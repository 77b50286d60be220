#pragma once
#include "core/ids.h"
#include "core/ids/settings.h"
#include "engine/scene/SceneObject.h"

#include <string_view>
#include <vector>

class ScreenController;

// What a lobby screen needs before its controller opens it.
struct ScreenSpec {
    // These views are loaded before the controller opens them.
    std::vector<eUIType> views;

    // The tag of the top menu's title. A screen without one has no top menu.
    std::string_view title;

    // The help page behind the top menu's question mark.
    int32_t help = 0;

    // The help page that opens on the first visit, and the key of the setting that remembers the visit.
    struct FirstHelp {
        int32_t page = 0;
        std::string_view seen;
    } firstHelp;

    // With None, the music of the previous screen goes on.
    BGMFileType music = BGMFileType::None;

    // The engine scene behind the views. Without one, that of the previous screen stays.
    std::string_view engineScene;

    // The screen shows a fight. Entering it ends a search for a match, and memory is reclaimed on the way in and out.
    bool isInGame = false;

    // The message BackButtonClick leaves the screen.
    bool obeysBackMessage = true;
};

// One row of the table of screens in lobby/Screens.cpp.
struct LobbyScreen {
    SceneType scene;
    ScreenController* (*make)(SceneObject*);
    ScreenSpec spec;
};

template <class Controller>
ScreenController* Make(SceneObject* host)
{
    return host->Add<Controller>();
}
