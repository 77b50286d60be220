#pragma once
// No template has this component yet.
#include "battle/Fwd.h"
#include "core/patterns/ComponentSingleton.h"
#include "engine/math/Math.h"

#include <map>

// Keeps a developer's views of hit volumes and bodies, by entity id. The views are switched off: nothing shows them.
class HitBoxManager : public ComponentSingleton<HitBoxManager> {
public:
    static constexpr std::string_view CUBE_PATH = "Prefabs/Effect/HitBox/HitBoxCube";
    static constexpr std::string_view CAPSULE_PATH = "Prefabs/Effect/HitBox/HitBoxCapsule";
    static constexpr int32_t DEFAULT_KEEP_FRAME = 3;

    void Release(bool destroy);

    void OnDestroyed() override { Release(true); }

    // Nothing calls these yet.

    static bool UseSystem() { return false; }

    void Initialize() { isInit = true; }

    static void LoadAssets();

    void ShowHitBox(int64_t /*entityID*/, Vec3 /*position*/, Vec3 /*size*/) {}

    void HideHitBox(int64_t /*entityID*/) {}

    void ShowCapsule(Actor*) {}

    void CheckShowCapsule() {}

    void CheckHideHitBox() {}

    // These make the view on first use, switched off. They return null when its template isn't loaded.
    SceneObject* GetCube(int64_t entityID);
    SceneObject* GetCapsule(Actor* actor);

    Color GetColor(int64_t entityID) const;

    // Gives the object's renderer an upright capsule. The height includes both ends.
    static void GenerateCapsuleMesh(SceneObject* view, float height, float radius);

    Color DefaultColor{0, 1, 0, 0.7f}; // of the controlled fighter's views
    Color EnemyColor{1, 0, 0, 0.7f};
    int32_t KeepFrame = DEFAULT_KEEP_FRAME; // the game doesn't read this
    bool isInit = false;

    FIELDS_OF(HitBoxManager, Component, DefaultColor, EnemyColor, KeepFrame)

private:
    SceneObject* CreateView(std::string_view path, int64_t entityID) const;
    SceneObject* CreateCube(int64_t entityID) const;
    SceneObject* CreateCapsule(Actor& actor) const;

    // The frame in which each cube was last shown.
    std::map<int64_t, int32_t> m_cubeFrames;

    std::map<int64_t, Ref<SceneObject>> m_cubeDics;
    std::map<int64_t, Ref<SceneObject>> m_capsuleDics;
};
