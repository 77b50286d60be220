#pragma once
#include "app/scenes/SceneParam.h"
#include "engine/scene/Component.h"

struct Telegram;

// One visit to a lobby screen. The controller is a component on an object of its own, which is destroyed when the
// player leaves: its listeners, routines and callbacks end with the visit. Coming back makes a new controller.
//
// The steps of a visit are Enter, QueueLoads, OpenUI and Terminate. Override OnFrame for work in every frame.
class ScreenController : public Component {
public:
    // Takes the scene's argument, which may be null or of another class. A screen that can't do without its argument
    // answers false: it then loads and shows nothing, and the back key still leaves it.
    virtual bool Enter(const SceneParam* /*argument*/) { return true; }

    // Adds to the LoadManager's queue what the screen needs besides the views and the engine scene of its row.
    virtual void QueueLoads() {}

    // Runs when the views are loaded, and music and top menu are set.
    virtual void OpenUI() = 0;

    // Runs when the cover of the scene change has gone.
    virtual void OnTransitionEnd() {}

    // Gets the telegrams that are sent to the scene.
    virtual void HandleMessage(const Telegram&) {}

    // Handles the back key. Answers true when it has dealt with the key, for example by leaving an inner mode, so
    // that the screen stays.
    virtual bool LeaveMode() { return false; }

    // Runs when the player leaves, also if the loads weren't done. It doesn't run when Enter has answered false.
    virtual void Terminate() {}
};
