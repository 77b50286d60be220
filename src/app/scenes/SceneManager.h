#pragma once
#include "app/scenes/SceneParam.h"
#include "core/ids.h"
#include "core/ids/scenes.h"
#include "core/patterns/ComponentSingleton.h"

#include <map>

class ContentGuideBase;
class SceneBase;
class SceneRoutineDummy;

// Owns the scenes, keeps the stack of those that were visited, and changes between them. The operations are static;
// those that only ask don't create the manager.
//
// `loadingImage` says whether the loading screen shows during a change. Without it the last picture stays for a moment
// (see PictureHold.h), and then the plain background of the pages shows. `tipType` changes nothing yet: the loading
// screen shows no tips.
class SceneManager : public ComponentSingleton<SceneManager> {
public:
    // One entry of the stack. The top entry describes the current scene.
    struct SaveSceneInfo {
        SceneType sceneType = SceneType::None;
        SceneParamPtr args;

        // Nothing reads these. `prevSceneBgm` is the music at the time of the push, and empty in a battle.
        SceneType prevSceneType = SceneType::None;
        SceneType nextSceneType = SceneType::None;
        std::string prevSceneBgm;
    };

    // --- Changing scenes ---

    // Does nothing for the current type. Shop, gacha and the match lobbies are entered only after the server has said
    // that the tables are current. Throws std::runtime_error for a type without a scene, and then changes nothing.
    static void ChangeCurrentScene(SceneType sceneType, bool loadingImage = false,
                                   LoadingTipType tipType = LoadingTipType::None, SceneParamPtr args = nullptr);

    // Goes back one entry of the stack, or to `sceneType` when there is none to go back to. `args` replace the saved
    // ones if that entry is of `sceneType`. Does nothing during a transition.
    static void ChangePreviousScene(SceneType sceneType, bool loadingImage = false,
                                    LoadingTipType tipType = LoadingTipType::None, SceneParamPtr args = nullptr);

    // Replaces the top entry by a fresh change, which enters the scene even if it is the current one.
    static void UpdateCurrentScene(SceneType sceneType, bool loadingImage = false,
                                   LoadingTipType tipType = LoadingTipType::None, SceneParamPtr args = nullptr);

    static void GotoLobby();

    // The scenes before the lobby are entered inside the call, without a transition.
    static bool NeedSceneTranstion(SceneType sceneType) { return sceneType > SceneType::Login; }

    // --- The stack. None of these changes the scene. ---

    // Rewrites the top entry, so that going back enters `sceneType` with `args`. None stands for the current type.
    static void ChangeCurrentSceneStack(SceneType sceneType, SceneParamPtr args);

    // Replaces the arguments of the top entry, if it is of that type.
    static void ChangeParam(SceneType sceneType, SceneParamPtr args);

    static void SaveSceneStack(SaveSceneInfo entry);

    // Pops entries until the top is of that type, or the stack is empty.
    static void RemoveSceneStackTo(SceneType sceneType);

    // Returns false when there was no entry to pop.
    static bool RemovePreviousPop();

    // Whether the top entry is of that type.
    static bool CheckPrevScene(SceneType sceneType);

    // Empties the stack and the cache of scenes, and closes all views and popups. The current scene goes on.
    static void ClearScene();

    // Like ClearScene, but the stack starts again with the lobby.
    static void ClearSceneOnLobby();

    // --- The current scene ---

    // Returns null before the first change.
    static SceneBase* currentScene();
    static SceneType currentSceneType();

    // The scene that was current before the last change.
    static SceneType escapeSceneType();

    static bool IsCurrentScene(SceneType sceneType) { return currentSceneType() == sceneType; }

    // Whether the current scene is a battle.
    static bool IsInGameSceneCurrent();

    // Whether a transition is under way.
    static bool IsEnteringScene();

    // Returns null while there is no scene.
    static const ContentGuideBase* CurrentContentGuide();

    // Asks the current scene to refresh its interface.
    static void ReflashedUI();

    // Gives the back key to the current scene.
    static void ProcessBackButton();

    // --- Nothing calls these yet. They keep objects alive while engine scenes are loaded. ---

    static void CreateArk();

    // The object keeps its local placement. Null is ignored.
    static void Embark(Transform* passenger);
    static void Embark(SceneObject* passenger);

    // Makes the objects roots of the active engine scene, so that they end with it, and destroys the holder.
    static void DisembarkAll();
    static void DestroyArk();

    // --- Ending the session ---

    // Disconnects the lobby server and sends the player out. A battle is finished first, unless `kickImmediately`.
    static void KickUser(bool kickImmediately, bool kickedAllUser);

    // Shows the message of a kick, whose only way out restarts the game.
    static void InternalKickUser(bool kickedAllUser);
    static std::string KickTitle(bool kickedAllUser);
    static std::string KickMessage(bool kickedAllUser);

    // Ends everything that the session has made, and some frames later starts again with the intro.
    static void RestartGame();

    // Deletes the account's local settings, and resets the session of the publisher's SDK.
    static void ResetSession();
    static void ResetSessionAndRestartGame();

    // The root objects that a restart destroys: all but those of the SDKs.
    static std::vector<Ref<SceneObject>> GetSceneRootObjects();

    // Forgets the cached pictures, and starts to unload the assets that nothing uses.
    static std::shared_ptr<Operation> UnloadUnusedResources();

    // Asks the next change to close the current view. That change clears the flag.
    bool CloseUIWhenSceneChanged = false;

    ~SceneManager() override;
    void OnCreated() override;
    void OnFrame() override;

    // --- Nothing calls these yet ---

    // Whether the entry below the top is of that type.
    static bool IsPreviousScene(SceneType sceneType);

    // The numbers of the stack's types from the top down, such as "11,4".
    static std::string ScenePath();

    // The scene that was current before the last change.
    static SceneBase* EscapeScene();

    // Despite its name, this is also true in practice, in the tutorial and in replays, which use the same scene.
    static bool IsTCPModeScene() { return IsCurrentScene(SceneType::Multi_Duel); }

private:
    // What a change of scene was asked for with.
    struct Change {
        SceneType sceneType;
        bool loadingImage;
        LoadingTipType tipType;
        SceneParamPtr args;
    };

    enum class Moment { BeforeEnter, AfterEnter };

    static std::shared_ptr<SceneBase> CreateScene(SceneType sceneType);
    std::shared_ptr<SceneBase> GetScene(SceneType sceneType);
    void InternalChangeCurrentScene(const Change& change);

    void DoEnterScene(const Change& change);
    void DoEnterPrevScene(const Change& change);
    void MakeCurrent(SceneType sceneType);
    void StartEntering(SceneParamPtr args, bool transition);
    void EnterAtOnce(SceneParamPtr args, bool closeUI);
    Routine ChangeSceneWithTransition(SceneParamPtr args, bool closeUI);
    static Routine WaitForceLoadingTime(double loadStartTime, SceneType sceneType, SceneParamPtr args);
    void BeforeEnterScene(bool closeUI);
    void AfterEnterScene();
    void FinishEntering();
    void CallSceneTransitionCallback(Moment moment);
    void OnEnterIngame();
    void OnExitIngame();
    void ReclaimMemory(bool isOutgame);
    static void SetInGameLoadingScreenData(SceneParam* args);
    static void SetEnableTCPNetworks(bool enable);

    static Routine DelayedRestartGame(Ref<SceneRoutineDummy> runner, std::vector<Ref<SceneObject>> roots);
    static void PreRestartGame(const std::vector<Ref<SceneObject>>& roots);
    static void PostRestartGame(const std::vector<Ref<SceneObject>>& roots);

    SceneType m_currentSceneType = SceneType::None;
    std::shared_ptr<SceneBase> m_currentScene;
    SceneType m_escapeSceneType = SceneType::None;
    std::shared_ptr<SceneBase> m_escapeScene;

    // Scenes that were left in this frame. One of their functions may have asked for the change, and still be running.
    std::vector<std::shared_ptr<SceneBase>> m_leftScenes;

    std::map<SceneType, std::shared_ptr<SceneBase>> m_sceneList;

    // The last entry is the top.
    std::vector<SaveSceneInfo> m_previousSceneStack;

    bool m_enteringScene = false;

    // Tells a transition that a later change has overtaken it.
    int32_t m_changeCount = 0;

    Ref<SceneObject> m_arkObject;
};
