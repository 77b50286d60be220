#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/scenes/SceneParam.h"
#include "core/ids.h"
#include "engine/scene/Routine.h"

#include <memory>
#include <vector>

class ContentGuideBase;
class SceneRoutineDummy;

// The base of every screen and battle mode. The SceneManager makes one object of each type and uses it for many visits,
// so Enter sets up, and Terminate drops, all that belongs to one visit.
//
// Enter calls LoadingProcess, which queues the scene's loads and ends with StartLoading. The transition waits only
// while the load queue is busy, so the queue must be started before Enter returns.
class SceneBase : public std::enable_shared_from_this<SceneBase> {
public:
    SceneBase();
    virtual ~SceneBase();

    // Begins a visit, also when the player comes back to the scene. `args` may be null.
    virtual void Enter(SceneParamPtr args) = 0;

    // Runs once a frame while the scene is current, also while it is still loading.
    virtual void UpdateScene() {}

    // Tells whether this is a battle. Memory is reclaimed when one is entered or left.
    virtual bool IsInGameScene() const { return false; }

    // Runs before Enter, right after the scene before this one has ended.
    virtual void OnTransitionStart() {}

    // Runs when the cover of the change has gone. The real-time servers' messages arrive only after it. It may lead
    // straight on to another scene.
    virtual void OnTransitionEnd() {}

    // Ends the visit: Terminate runs and the scene's routines stop. Going back calls this, but not OnRelease.
    virtual void Exit();

    // Whether the screen still lacks an answer of the server that it should open with. The cover of the change waits a
    // moment for it.
    virtual bool AwaitsAnswers() const;

    // Runs when the popup of a network error closes.
    virtual void ReflashedUI() {}

    // Gets the telegrams that no handler has consumed. An override calls this one first.
    virtual void HandleMessage(const Telegram& telegram);

    // The scene's own answer to the back key, when no popup or view has taken the key.
    virtual void EscapeEvent() = 0;

    // Exit, then OnRelease.
    void Release();

    // Never returns null.
    const ContentGuideBase* ContentGuide();

    // The scene's routines end with the visit, and also when an engine scene loads. So start them after the loads.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    // Offers the telegram to the handlers in the order in which they were added, and then to HandleMessage.
    void ProcessMessage(const Telegram& telegram);

    // A handler that is a component is forgotten when it is destroyed. Any other must be removed before it ends.
    void AddHandler(IHandleMessage2* handler);
    void RemoveHandler(const IHandleMessage2* handler);
    bool ConatainsMessageHanlders(const IHandleMessage2* handler) const;

    // Handles the back key and the back button. The key is dropped while something loads or a request is under way.
    void EscapeBackButton();

    // Nothing calls these yet.

    // Enter, then OnRefresh.
    void Refresh(SceneParamPtr args);

    void StopRoutine(RoutineHandle routine);

    // Closes the top of the UI stack if a popup is open. Otherwise goes back a scene, or to `fallback` if there is
    // none.
    static void DefaultEscapeEvent(SceneType fallback);

protected:
    // Queues what the scene needs, and ends with StartLoading. The scene's own Enter calls it.
    virtual void LoadingProcess() {}

    // Runs when the loads are done, unless the player has left meanwhile.
    virtual void Initialize() {}

    // Runs after Initialize, and opens the scene's views.
    virtual void InitializeUI() {}

    // Runs after Enter when Refresh has begun the scene anew. SceneManager::UpdateCurrentScene doesn't call this.
    virtual void OnRefresh(SceneParamPtr) {}

    // Runs after Terminate when the player goes on to another scene, but not when he goes back.
    virtual void OnRelease() {}

    // Runs at the end of each visit, also of one whose loads weren't done, and drops what belongs to the visit.
    virtual void Terminate() {}

    // Forgets the cached pictures, and destroys the views and popups that are not in use.
    virtual void ReclaimMemory();

    // Starts the load queue. When it is done, Initialize and InitializeUI run, unless the visit has ended meanwhile.
    void StartLoading();

    // Like StartLoading, but runs `loaded` instead.
    void StartLoading(std::function<void()> loaded);

    // A scene may set its own guide in Enter. Exit drops it.
    std::unique_ptr<ContentGuideBase> m_contentGuide;

private:
    struct Handler {
        IHandleMessage2* handler;

        // Was never set when the handler is no engine object.
        Ref<IHandleMessage2> component;

        bool IsGone() const { return component.WasSet() && !component; }
    };

    Ref<SceneRoutineDummy> m_dummy;
    std::vector<Handler> m_messageHandlers;
    int32_t m_endedVisits = 0;
};
