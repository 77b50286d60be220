#pragma once
#include "engine/scene/SceneInternal.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <memory>

namespace engine {
namespace internal {
// The root objects of a scene. Kept objects and templates use this structure too, but belong to no loaded scene.
struct Scene {
    std::string name;
    std::vector<Transform*> roots;
};
} // namespace internal

// The life cycle of objects, components and routines, behind SceneObject, Component and World. Only the sources of this
// folder and the program's loop use it. What callers may rely on stands in Component.h and at Instantiate.
//
// A component passes through these steps. Those in brackets repeat when its object is switched off and on again.
// SetEnabled repeats them too, except RunOnActivated.
//
//     Attach, [AddToRunningLists, RunOnActivated], RunOnCreated, [RunOnEnabled, ... RemoveFromRunningLists,
//     RunOnDisabled], RunOnDestroyed, Bury
//
// The steps that run a hook of the game check whether that hook is due, and do nothing otherwise. So a hook may switch,
// add and destroy objects, and no other hook runs twice for that.
//
// To bury an object means that every Ref to it reads null from then on; its memory is freed at the end of the frame.
struct Life {
    using Scene = internal::Scene;

    // Runs a hook. An exception ends only that hook, and is logged.
    template <class Hook>
    static void Try(const Component& component, std::string_view name, const Hook& hook)
    {
        try {
            hook();
        } catch (...) {
            LogHook(component, name);
        }
    }

    // Logs the exception that is being handled, with the component's class and the name of the hook.
    static void LogHook(const Component& component, std::string_view name);

    // --- Objects of all kinds (Lifetime.cpp) ---

    // Is true once the object is buried.
    static bool IsGone(const Object& object) { return Object::s_living[object.m_slot] != object.m_id; }

    // Makes every Ref to the object read null. Bury does this too.
    static void Forget(Object& object) { Object::s_living[object.m_slot] = 0; }

    static void Bury(Object& object);

    // Frees the memory of all buried objects.
    static void FreeBuried();

    // Destroys the scene objects that Destroy was called for during the frame.
    static void DestroyRequested();

    // --- Components (Component.cpp) ---

    // Creates the component and adds it to the object. Runs no hook but OnAttached. Returns null for an abstract class.
    static Component* Attach(const ClassInfo& type, SceneObject& object);

    // Is true when the component is enabled and its object is active. A component in a template never runs.
    static bool IsRunning(const Component& component);

    // The engine's systems walk through lists of the running components of a class. See RunningList.
    static void AddToRunningLists(Component& component);
    static void RemoveFromRunningLists(Component& component);

    static void RunOnActivated(Component& component) { component.OnActivated(); }

    static void RunOnCreated(Component& component);
    static void RunOnEnabled(Component& component);
    static void RunOnDisabled(Component& component);
    static void RunOnDestroyed(Component& component);

    // Takes a component that was added to an active object through the steps from AddToRunningLists to RunOnEnabled.
    static void ActivateComponent(Component& component);

    // Runs the component's last hooks, ends its routines and delayed calls, and buries it. Ignores a Transform.
    static void DestroyComponent(Component& component);

    // Is true for a component that is being destroyed, and for null, which is what a Ref to a destroyed one gives.
    static bool IsEnding(const Component* component) { return !component || component->m_isEnding; }

    static void RunFixedSteps();
    static void RunFrames();
    static void RunLateFrames();

    struct StepList;

    // --- Trees of objects (SceneObject.cpp) ---

    // The top object of each tree. A call takes all trees through one step before any of them begins the next.
    using Trees = std::span<SceneObject* const>;

    // Creates an object that has no place in any tree yet.
    static SceneObject* Make(bool isTemplate);

    // Copies a tree and makes the copy a child of `parent`. UpdateActiveState must follow: until then no hook has run.
    static SceneObject* Copy(const SceneObject& original, Transform* parent, bool isTemplate);

    static bool IsTemplate(const SceneObject& object);

    // Turns a whole tree into a template or into live objects, and leaves it inactive. Its components and
    // routines stop; delayed calls go on. The caller activates the tree afterwards.
    static void SetTemplate(SceneObject& top, bool isTemplate);

    // The list that the object's transform stands in: its parent's children, or the roots of its scene.
    static std::vector<Transform*>& Siblings(const SceneObject& object);

    // Makes the object the last child of `parent`. Without a parent it becomes a root of `scene`; if that is null too,
    // of the active scene, or for a template of the scene that holds the templates.
    static void InsertIntoTree(SceneObject& object, Transform* parent, Scene* scene = nullptr);

    static void RemoveFromTree(SceneObject& object);

    // Activates or deactivates the tree, as the object's own flag and its parent's state demand.
    // Call this after either has changed.
    static void UpdateActiveState(SceneObject& top);

    // These change the trees whatever the state of their parents. Objects that are switched off by their own flag stay
    // inactive, with everything below them.
    static void ActivateTrees(Trees trees);
    static void DeactivateTrees(Trees trees);

    // Runs the last hooks of the trees, takes them out of their scenes and buries them.
    static void DestroyTrees(Trees trees);

    // Runs OnDisabled and then OnDestroyed in the trees, and ends their routines. From then on nothing in them can be
    // switched on or moved, and whatever is put into them shares their end.
    static void RunLastHooks(Trees trees);

    // Buries the tree without running any hook.
    static void BuryTree(SceneObject& top);

    static std::vector<internal::BoundCall>& Calls(SceneObject& object);
    static void CallBound(Component& widget, const Value& value);

    // --- Transforms (Transform.cpp) ---

    // Does the work of Transform::SetParent. Without a parent, the object becomes a root as in InsertIntoTree.
    static void Move(SceneObject& object, Transform* parent, Keep keep, Scene* scene = nullptr);

    static const internal::Pose& TemplatePose(Transform& transform);

    // --- Scenes (World.cpp) ---

    static Scene& ActiveScene();
    static Scene& Templates();

    // Runs the calls that World::Post has queued.
    static void RunPosted();

    // Replaces or adds the scenes that World::Load was called for during the frame.
    static void LoadRequested();

    // --- Routines (Routine.cpp) ---

    // Resumes the routines whose wait is over, and runs the delayed calls that are due.
    static void RunRoutines();

    // Resumes the routines that wait for the end of the frame.
    static void RunEndOfFrameRoutines();

    // Ends the routines of all objects that are inactive now.
    static void EndInactiveRoutines();

    // Ends the routines and delayed calls of all components that are being destroyed.
    static void EndOrphanedRoutines();

    // --- Only tests call these, and benchmarks, through Application::Reset ---

    static void ForgetAssets();

    // Empties all lists of running components, without running any hook.
    static void ForgetComponents();

    // Buries all objects without running any hook, and leaves one empty scene.
    static void ForgetWorld();

    static void ForgetRoutines();

private:
    static void RunDueRoutines(bool endOfFrame);

    // Copies the objects and components of a tree. References in the copy still point to where the originals do.
    static SceneObject* CopyObjects(const SceneObject& original, bool isTemplate);

    static void CopyCalls(const SceneObject& original, SceneObject& copy);

    // Returns the copy of an object inside the tree that is being copied, and any other object itself.
    static Object* CopyOf(Object* original);

    // How many calls of DeactivateTrees are running OnDisabled hooks. They nest when a hook deactivates other trees.
    static inline int32_t s_deactivationsUnderWay = 0;
};
} // namespace engine
