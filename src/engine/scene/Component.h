#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"
#include "engine/scene/Routine.h"

#include <functional>

namespace engine {
// A piece of behaviour on a scene object, which owns it. Create a component with SceneObject::Add or from a template.
//
// The hooks from OnCreated to OnDestroyed are declared in the order in which they run on one component. Instantiate
// says in which order they run within a tree of objects. An exception that leaves a hook, a routine or a delayed call
// is logged and ends only that call; the frame goes on.
//
// OnFixedStep, OnFrame and OnLateFrame run for all components by step order, lowest first, then in order of creation.
// The step order is 0 unless the class declares `static constexpr int32_t StepOrder`. A component that starts running
// during one of these passes joins the next pass; a component that stops running is skipped at once.
struct Component : Object {
    // The owning object and its transform are set before any hook runs, but are still null in the constructor.
    SceneObject* object = nullptr;
    Transform* transform = nullptr;

    // Runs OnEnabled or OnDisabled before it returns, if the object is active. Setting the present value does nothing.
    // The routines and delayed calls of a disabled component go on.
    void SetEnabled(bool enabled);

    // Returns the component's own flag, whatever the state of its object.
    bool IsEnabled() const;

    // Is true when the component is enabled and its object is active in the hierarchy. A template never runs.
    bool IsRunning() const;

    // Runs the routine now, up to its first wait. From then on it resumes whenever a wait is over, until it returns or
    // one of these things happens:
    //
    // - This object becomes inactive, because it or a parent is switched off: the routine ends for good. Switching on
    //   again does not bring it back.
    // - This component or its object is destroyed: the routine ends. Destroy lets an object live until the end of the
    //   frame, and its routines with it.
    // - The routine is a member function of another component, and that component is destroyed: the routine ends. If
    //   another routine awaits it, that one goes on. Make the function static if it must outlive its component.
    // - StopRoutines or RoutineHandle::Stop is called: the routine ends.
    // - This component is disabled by SetEnabled(false): the routine goes on.
    // - The object is inactive already when StartRoutine is called: nothing starts, and the handle is empty. The same
    //   holds for a template, and for a component that is being destroyed.
    //
    // A routine that ends early has its locals destroyed, and no further line of it runs. If its own code causes the
    // end, it first runs on to its next wait. No routine is ever paused to be resumed later: start it in OnEnabled if
    // it is to run whenever the object is active.
    RoutineHandle StartRoutine(Routine routine);

    // Ends all routines that were started on this component. Delayed calls go on.
    void StopRoutines();

    // Calls `call` after `seconds` of scaled time, then every `period` seconds if that is above 0. The call comes at
    // most once a frame, and never inside After itself. Unlike a routine, it goes on while the object is off, and
    // StopRoutines leaves it running. It ends with this component, or through the handle.
    RoutineHandle After(double seconds, std::function<void()> call, double period = 0);

    // Runs once, inside Add on an active object, or else inside the call that first makes the object active, even if
    // this component is disabled. Lookups already find the whole tree, and the engine's own components already work.
    virtual void OnCreated() {}

    // Runs whenever the component starts running (see IsRunning), inside the call that causes it.
    virtual void OnEnabled() {}

    // Runs once, just before this component's first fixed step, frame or late frame,
    // even if the class overrides none of those. Never runs inside Add or Instantiate.
    virtual void OnStarted() {}

    // Runs once per fixed step, which may be several times in a frame or not at all. Steps follow unscaled time, so
    // they keep their rate at any time scale, including 0.
    virtual void OnFixedStep() {}

    // Runs once a frame, also at time scale 0: after the fixed steps, and before routines resume.
    virtual void OnFrame() {}

    // Runs once a frame, after routines and animators have advanced, and before layout and drawing.
    virtual void OnLateFrame() {}

    // Runs whenever the component stops running, which includes being destroyed.
    virtual void OnDisabled() {}

    // Runs once when the component is destroyed, and only if OnCreated has run. References to it are still valid.
    virtual void OnDestroyed() {}

    // Runs after the fields have been read from a file, to correct authored values. Copies don't run it again.
    virtual void OnTemplateRead() {}

    // Post-processes a camera's picture. Runs for each drawn frame, for the components on the camera's object.
    // The default copies `source` to `target`.
    virtual void OnImage(Texture& source, Texture& target);

    // Draws developer aids on top of everything else. Runs for each drawn frame.
    virtual void OnOverlay() {}

    FIELDS(Component)
    static const ClassInfo& classInfo();

private:
    friend struct Life;
    friend struct ClassInfo;
    const ClassInfo* m_type = nullptr;
    bool m_enabled = true;

    // OnCreated has run, and OnDestroyed has not.
    bool m_isCreated = false;

    // OnStarted has run, or the class doesn't override it.
    bool m_isStarted = false;

    // OnEnabled has run, and OnDisabled has not run since.
    bool m_isOn = false;

    // The component is in the engine's lists of running components.
    bool m_isListed = false;

    // The component is being destroyed, and nothing can switch it on again.
    bool m_isEnding = false;

    // For the engine's own components. Runs just before the component joins its object's list, also in templates.
    // `object` and `transform` are set. Components that are added here come before this one in the list.
    virtual void OnAttached() {}

    // For the engine's own components. Runs whenever the object has become active, before any other hook in the tree.
    virtual void OnActivated() {}
};
} // namespace engine
