#pragma once
// How objects begin, run and end. Only the sources of the object core include it.
#include "engine/scene/SceneInternal.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <memory>

namespace engine {
namespace internal {
// The objects that stand at the top. Kept ones and templates have a scene of their own.
struct Scene {
    std::string name;
    std::vector<Transform*> roots;
};
} // namespace internal

struct Life {
    using Scene = internal::Scene;

    // Runs a hook. What it throws ends only this one.
    template <class Hook>
    static void Try(const Component& component, std::string_view name, const Hook& hook)
    {
        try {
            hook();
        } catch (...) {
            LogHook(component, name);
        }
    }

    static void LogHook(const Component& component, std::string_view name);

    // --- Object.cpp ---
    static bool IsGone(const Object& object) { return Object::s_living[object.m_slot] != object.m_id; }

    static void Forget(Object& object) { Object::s_living[object.m_slot] = 0; } // every Ref reads null from here on

    static void Bury(Object& object); // forgotten now; its memory goes at the end of the frame
    static void FreeBuried();
    static void DestroyRequested();
    static void ForgetAssets();

    // --- Component.cpp ---
    static Component* Attach(const ClassInfo& type, SceneObject& object); // runs no hooks
    static bool Runs(const Component& component);                         // never in a template
    static void List(Component& component);                               // among the running components of the engine
    static void Unlist(Component& component);

    static void Activate(Component& component) { component.OnActivated(); }

    static void Wake(Component& component);   // one that was added to an active object
    static void Create(Component& component); // each of these four runs its hook if it is due
    static void Enable(Component& component);
    static void Disable(Component& component);
    static void Finish(Component& component);
    static void End(Component& component); // destroys it

    static bool IsEnding(const Component* component) { return !component || component->m_isEnding; } // or gone

    static void RunFixedSteps();
    static void RunFrames();
    static void RunLateFrames();
    static void ForgetComponents();
    struct StepList;

    // --- SceneObject.cpp ---
    using Trees = std::span<SceneObject* const>; // the objects at their top
    static SceneObject* Make(bool isTemplate);
    static SceneObject* Copy(const SceneObject& original, Transform* parent, bool isTemplate); // not yet switched on
    static bool IsTemplate(const SceneObject& object);
    static void SetTemplate(SceneObject& top, bool isTemplate);
    static std::vector<Transform*>& Siblings(const SceneObject& object);
    static void Place(SceneObject& object, Transform* parent, Scene* scene = nullptr);
    static void TakeOut(SceneObject& object);
    static void Follow(SceneObject& top);
    static void Wake(Trees trees);
    static void Sleep(Trees trees);
    static void End(Trees trees); // destroys them
    static void RunLastHooks(Trees trees);
    static void BuryTree(SceneObject& top); // without a hook
    static std::vector<internal::BoundCall>& Calls(SceneObject& object);
    static void CallBound(Component& widget, const Value& value);

    // --- Transform.cpp ---
    static void Move(SceneObject& object, Transform* parent, Keep keep, Scene* scene = nullptr);
    static const internal::Pose& TemplatePose(Transform& transform);

    // --- World.cpp ---
    static Scene& ActiveScene();
    static Scene& Templates();
    static void RunPosted();
    static void LoadRequested();
    static void ForgetWorld();

    // --- Routine.cpp ---
    static void RunRoutines();
    static void RunEndOfFrameRoutines();
    static void EndInactiveRoutines(); // of objects that were switched off
    static void EndOrphanedRoutines(); // of components that are being destroyed
    static void ForgetRoutines();

private:
    static void RunDueRoutines(bool endOfFrame);
    static SceneObject* CopyAlone(const SceneObject& original, bool isTemplate);
    static void CopyCalls(const SceneObject& original, SceneObject& copy);
    static Object* TwinOf(Object* original);
    static inline int32_t s_sleeping = 0; // calls of Sleep that are under way
};
} // namespace engine
