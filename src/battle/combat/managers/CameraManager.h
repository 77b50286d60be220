#pragma once
#include "battle/Fwd.h"
#include "core/patterns/ComponentSingleton.h"

// Keeps the stack of battle cameras, and passes requests on to the current one. Without one they do nothing.
class CameraManager : public ComponentSingleton<CameraManager> {
public:
    // Makes a rig from the loaded template of this name under "Prefabs/Camera", or returns null.
    BaseEntity* CreateCamera(std::string_view name);

    // Sets the speed of the current camera's animation, if it is an animation camera.
    void ChangeAnimationCamera(float speed);

    void ShakeCamera(ShakeCameraManager_ShakeOrigin origin, ShakeCamera_Type type, const AnimationCurve& curve);
    void ZoomCamera(SkillImpactInfo* impact);

    // Makes the current camera follow the entity.
    void SetTarget(BaseEntity* target);

    // Lets go of all cameras, at the end of a battle.
    void Release();

    // Hands out the next camera id.
    int32_t GetUID() { return m_uid++; }

private:
    int32_t m_uid = 0;
};
