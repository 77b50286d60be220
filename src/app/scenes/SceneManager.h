#pragma once
#include "core/ids.h"
#include "core/patterns/ComponentSingleton.h"

// Keeps the stack of scenes, and changes between them.
class SceneManager : public ComponentSingleton<SceneManager> {
public:
    // Ends everything that the session has made, and starts again with the intro.
    static void RestartGame();

    static bool IsCurrentScene(SceneType type);

    // Whether the current scene is a battle.
    static bool IsInGameSceneCurrent();
};
