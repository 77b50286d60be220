#pragma once
#include "core/ids.h"
#include "core/patterns/ComponentSingleton.h"

class ContentGuideBase;
struct SceneParam;

// Keeps the stack of scenes, and changes between them.
class SceneManager : public ComponentSingleton<SceneManager> {
public:
    // Ends everything that the session has made, and starts again with the intro.
    static void RestartGame();

    // Deletes the account's local settings, and makes the publisher's SDK forget the player.
    static void ResetSession();
    static void ResetSessionAndRestartGame();

    static void ChangeCurrentScene(SceneType type);

    // Disconnects the lobby and sends the player out. In a battle that waits for its end, unless `immediately`.
    static void KickUser(bool immediately, bool allUsers);

    // Asks the current scene to refresh its interface.
    static void ReflashedUI();

    static bool IsCurrentScene(SceneType type);

    // Whether the current scene is a battle.
    static bool IsInGameSceneCurrent();

    // Returns null while there is no scene.
    static const ContentGuideBase* CurrentContentGuide();

    // Goes back one entry of the stack, or to `sceneType` when there is none to go back to.
    static void ChangePreviousScene(SceneType sceneType, bool loadingImage, LoadingTipType tipType,
                                    std::shared_ptr<SceneParam> args);

    // Rewrites the top entry of the stack, so that going back enters `sceneType` with `args`. Changes no scene.
    static void ChangeCurrentSceneStack(SceneType sceneType, std::shared_ptr<SceneParam> args);
};
