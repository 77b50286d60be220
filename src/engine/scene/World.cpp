#include "engine/scene/World.h"

#include "engine/base/Log.h"
#include "engine/base/Systems.h"
#include "engine/graphics/Lighting.h"
#include "engine/scene/Life.h"
#include "engine/scene/SceneInternal.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/system/ClockInternal.h"

#include <algorithm>
#include <mutex>

namespace engine {
using internal::Scene;

namespace {
// A scene that has been read, and is put into the world at the end of the frame.
struct Request {
    std::string scene;
    bool additive;

    // The root objects. They are templates until the end of the frame.
    std::vector<SceneObject*> objects;

    std::shared_ptr<Operation> operation;
};

struct Worlds {
    // The first scene is the active one.
    std::vector<std::unique_ptr<Scene>> loaded;

    // The objects that survive scene loads.
    Scene kept{"Kept", {}};

    Scene templates;
    std::vector<Request> requested;

    // The operations of the scenes that were loaded at the end of this frame. They are done from the next frame on.
    std::vector<std::shared_ptr<Operation>> ready;

    Worlds() { loaded.emplace_back(new Scene{"Untitled", {}}); }

    template <class Visit>
    void EachRoot(const Visit& visit) const
    {
        for (Transform* root : kept.roots)
            visit(*root->object);
        for (const auto& scene : loaded)
            for (Transform* root : scene->roots)
                visit(*root->object);
    }
};

Worlds& Now()
{
    static Worlds& worlds = *new Worlds;
    return worlds;
}

std::mutex s_lock;
std::vector<std::function<void()>> s_posted;
} // namespace

Scene& Life::ActiveScene()
{
    return *Now().loaded.front();
}

Scene& Life::Templates()
{
    return Now().templates;
}

// --- Scenes ---

std::string World::ActiveScene()
{
    return Life::ActiveScene().name;
}

std::vector<std::string> World::BuildScenes()
{
    return internal::PackagedScenes();
}

std::shared_ptr<Operation> World::Load(std::string_view scene, bool additive)
{
    std::optional<std::vector<SceneObject*>> objects = internal::ReadScene(scene);
    if (!objects)
        return nullptr;
    auto operation = std::make_shared<Operation>();
    Now().requested.push_back({std::string(scene), additive, std::move(*objects), operation});
    return operation;
}

void Life::LoadRequested()
{
    const std::vector<Request> requested = std::exchange(Now().requested, {});
    for (const Request& request : requested) {
        std::vector<std::unique_ptr<Scene>>& loaded = Now().loaded;
        const auto at = request.additive ? loaded.end() : loaded.begin();
        Scene& made = **loaded.emplace(at, new Scene{request.scene, {}});
        if (!request.additive) {
            std::vector<SceneObject*> old;
            for (const auto& each : loaded)
                for (Transform* root : each->roots)
                    old.push_back(root->object);

            // The new scene is already the active one, so objects that the last hooks create belong to it and stay.
            DestroyTrees(old);
            loaded.resize(1);
            internal::BeginScene();
            Lighting::Now() = {};
        }
        std::vector<SceneObject*> active;
        for (SceneObject* object : request.objects) {
            RemoveFromTree(*object);
            SetTemplate(*object, false);
            InsertIntoTree(*object, nullptr, &made);
            if (object->IsActive())
                active.push_back(object);
        }
        ActivateTrees(active);
        request.operation->progress = 1;
        Now().ready.push_back(request.operation);
    }
}

void World::KeepAcrossLoads(SceneObject* object)
{
    if (!object || object->m_isTemplate || object->m_isEnding)
        return;
    SceneObject& root = *object->transform->Root()->object;
    if (root.m_scene == &Now().kept)
        return;
    Life::RemoveFromTree(root);
    Life::InsertIntoTree(root, nullptr, &Now().kept);
}

void World::MoveToActiveScene(SceneObject* object)
{
    if (!object || object->m_isTemplate || object->m_scene == &Life::ActiveScene())
        return;
    Life::Move(*object, nullptr, Keep::World, &Life::ActiveScene());
}

// --- Look-ups ---

std::vector<Ref<SceneObject>> World::Roots()
{
    std::vector<Ref<SceneObject>> roots;
    Now().EachRoot([&](SceneObject& root) { roots.push_back(&root); });
    return roots;
}

size_t internal::RootIndex(const SceneObject& object)
{
    size_t count = 0;
    size_t index = 0;
    Now().EachRoot([&](const SceneObject& root) {
        if (&root == &object)
            index = count;
        ++count;
    });
    return index;
}

namespace {
// Calls `visit` for the object and everything below it, depth-first. With Which::Active it skips inactive objects.
template <class Visit>
void Walk(const SceneObject& object, Which which, const Visit& visit)
{
    if (which == Which::Active && !object.IsActiveInHierarchy())
        return;
    visit(object);
    for (const Transform* child : object.transform->Children())
        Walk(*child->object, which, visit);
}

template <class Visit>
void WalkWorld(Which which, const Visit& visit)
{
    Now().EachRoot([&](const SceneObject& root) { Walk(root, which, visit); });
}

template <class Fits>
Ref<SceneObject> OldestActive(const Fits& fits)
{
    const SceneObject* oldest = nullptr;
    WalkWorld(Which::Active, [&](const SceneObject& object) {
        if (fits(object) && (!oldest || object.InstanceId() < oldest->InstanceId()))
            oldest = &object;
    });
    return const_cast<SceneObject*>(oldest);
}
} // namespace

Ref<SceneObject> World::FindByName(std::string_view name)
{
    return OldestActive([&](const SceneObject& object) { return object.name == name; });
}

Ref<SceneObject> World::FindByTag(std::string_view tag)
{
    return OldestActive([&](const SceneObject& object) { return object.tag == tag; });
}

std::vector<Component*> World::All(bool (*is)(Component&), bool forTransform, Which which)
{
    std::vector<Component*> all;
    WalkWorld(which, [&](const SceneObject& object) {
        if (forTransform)
            all.push_back(object.transform);
        else
            for (Component* component : object.Components())
                if (is(*component))
                    all.push_back(component);
    });
    std::ranges::sort(all, {}, &Component::InstanceId);
    return all;
}

Component* World::First(bool (*is)(Component&), bool forTransform, Which which)
{
    const std::vector<Component*> all = All(is, forTransform, which);
    return all.empty() ? nullptr : all.front();
}

// --- From other threads ---

void World::Post(std::function<void()> call)
{
    if (!call)
        return;
    const std::lock_guard lock(s_lock);
    s_posted.push_back(std::move(call));
}

void World::PostToObject(std::string object, std::string method, std::string text)
{
    Post([object = std::move(object), method = std::move(method), text = std::move(text)] {
        const Ref<SceneObject> target = FindByName(object);
        if (!target || !target->Call(method, text))
            Log::Error("A message went nowhere: {}.{}", object, method);
    });
}

void Life::RunPosted()
{
    std::vector<std::function<void()>> posted;
    {
        const std::lock_guard lock(s_lock);
        posted.swap(s_posted);
    }
    for (const std::function<void()>& call : posted) {
        try {
            call();
        } catch (...) {
            LogException("a posted call");
        }
    }
}

void FinishSceneLoads()
{
    for (const auto& operation : std::exchange(Now().ready, {}))
        operation->done = true;
}

// --- Only tests call these, and benchmarks, through Application::Reset ---

void Life::ForgetWorld()
{
    Worlds& now = Now();
    std::vector<Transform*> roots = std::move(now.templates.roots);
    now.EachRoot([&](SceneObject& root) { roots.push_back(root.transform); });
    for (Transform* root : roots)
        BuryTree(*root->object);
    now.loaded.clear();
    now.loaded.emplace_back(new Scene{"Untitled", {}});
    now.kept.roots.clear();
    now.templates.roots.clear();
    now.requested.clear();
    now.ready.clear();
    const std::lock_guard lock(s_lock);
    s_posted.clear();
}
} // namespace engine
