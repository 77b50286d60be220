#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"
#include "engine/scene/Routine.h"

#include <functional>

namespace engine {
// Behaviour on a scene object. The hooks stand in the order in which they run.
struct Component : Object {
    SceneObject* object = nullptr; // both are set before any hook
    Transform* transform = nullptr;
    void SetEnabled(bool enabled);
    bool IsEnabled() const; // its own flag
    bool IsRunning() const; // enabled, and its object active in the hierarchy
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();
    RoutineHandle After(double seconds, std::function<void()> call, double period = 0); // repeats with a period

    virtual void OnCreated() {} // once, when its object is active for the first time

    virtual void OnEnabled() {}

    virtual void OnStarted() {} // once, right before the first of the next three

    virtual void OnFixedStep() {}

    virtual void OnFrame() {}

    virtual void OnLateFrame() {}

    virtual void OnDisabled() {}

    virtual void OnDestroyed() {} // only when OnCreated ran

    virtual void OnTemplateRead() {} // corrects authored values, after they came from a file

    virtual void OnImage(Texture& source, Texture& target); // on a camera's object, per drawn frame; copies

    virtual void OnOverlay() {} // per drawn frame, on top of all: developer aids

    FIELDS(Component)
    static const ClassInfo& classInfo();

private:
    friend struct Life;
    friend struct ClassInfo;
    const ClassInfo* m_type = nullptr;
    bool m_enabled = true;                         // its own flag
    bool m_isCreated = false, m_isStarted = false; // whether OnCreated and OnStarted have run
    bool m_isOn = false;                           // OnEnabled has run, and OnDisabled not since
    bool m_isListed = false;                       // in the running lists of the engine
    bool m_isEnding = false;                       // is being destroyed: nothing switches it on again

    // For engine components, also in templates: `object` and `transform` are set, and it is about to join the object's
    // list. What it adds to the object here stands before it.
    virtual void OnAttached() {}

    virtual void OnActivated() {} // for engine components: its object is active now; before all hooks
};
} // namespace engine
