#pragma once
#include "battle/ui/cameras/CameraBlender.h"
#include "core/patterns/ComponentSingleton.h"

class InGameCamera;

// Keeps the stack of battle cameras, and passes requests on to the current one. Without one they do nothing.
class CameraManager : public ComponentSingleton<CameraManager> {
public:
    using ShakeOrigin = GameCameraBase::ShakeOrigin;

    // Makes a rig from the loaded template of this name under "Prefabs/Camera". Throws when there is no such rig.
    static GameCameraBase* CreateCamera(std::string_view name);

    int32_t GetUID() { return m_uid++; }

    // The stack. Rigs add and remove themselves as they are enabled and disabled.

    // The top of the stack, or null.
    GameCameraBase* Current() const;

    void AddCamera(GameCameraBase* camera);
    void RemoveCamera(GameCameraBase* camera);

    // The rigs that follow the fighters, in the order in which they were enabled.

    void AddInGameCamera(InGameCamera* camera);
    void RemoveInGameCamera(InGameCamera* camera);

    // Makes that rig current, following whom the current one follows.
    void SetInGameCamera(int32_t index);

    void SetTarget(const BaseEntity* target);
    void SetOtherTarget(const BaseEntity* other);

    // Jumps to the fighters. Whoever puts them elsewhere calls it, or they would stand outside of the picture until the
    // camera has glided there.
    void CutToFighters();

    // Lets go of these rigs, at the end of a battle.
    void Release();

    // Requests to the current camera.

    // Sets the speed of the current camera's animation, if it is an animation camera.
    void ChangeAnimationCamera(float speed);

    void ShakeCamera(ShakeOrigin origin, ShakeCamera_Type type, float intensity, float timeScale, bool repeat);
    void ShakeCamera(ShakeOrigin origin, ShakeCamera_Type type, const AnimationCurve& curve);
    void ZoomCamera(const SkillZoom& zoom);
    void ZoomCamera(const SkillImpactInfo* impact);
    void ZoomCamera(Transform* node);
    void StopCameraWorking();
    void SetBlur(bool enable);

    // Blending.

    CameraBlender& Blender() { return m_cameraBlender; }

    bool IsCurrentCameraBlending() const { return m_cameraBlender.IsCurrentCameraBlending(); }

    bool IsCurrentCameraBlending(const GameCameraBase* camera) const
    {
        return m_cameraBlender.IsCurrentCameraBlending(camera);
    }

    void EndCameraBlending() { m_cameraBlender.EndBlending(); }

    // What cameras and effects share.

    // Tells whether an animation camera has borrowed the render cameras.
    static bool NowAnimationCamera() { return s_nowAnimationCamera; }

    static void SetNowAnimationCamera(bool isBorrowed);

    // Does nothing unless `m_backgroundCameraSolid` is set.
    void ApplySolidBackground(Camera& camera) const;

    void OnDestroyed() override { SetNowAnimationCamera(false); }

    // Nothing calls these yet.

    const std::vector<Ref<InGameCamera>>& InGameCameras() const { return m_ingameCameras; }

    void SetInGameCameraPause(bool pause);
    void ShakeCancel(ShakeOrigin origin);
    void SetTimeScaleEnable(bool enable);

    // Is true inside AddCamera.
    static inline bool NowAddingCamera = false;

    // Set inside AddCamera, this keeps the new camera off the stack. Nothing sets this yet.
    static inline bool CancelAddingCamera = false;

    // Shows the fighters in front of a plain colour. Nothing sets this yet.
    bool m_backgroundCameraSolid = false;
    Color m_backgroundCameraSolidColor{0, 255, 0, 1};

    // The field of view of the attached animation camera, or 0. The game doesn't read this.
    float overrideFov = 0;

    // A skill effect moves the rig itself.
    bool pauseUpdateIngameCamera = false;

private:
    void HandOver(const GameCameraBase* from, GameCameraBase& to);
    void AnnounceCurrent() const;

    static inline bool s_nowAnimationCamera = false;

    std::vector<Ref<GameCameraBase>> m_cameras;
    std::vector<Ref<InGameCamera>> m_ingameCameras;
    CameraBlender m_cameraBlender;
    int32_t m_uid = 0;
};
