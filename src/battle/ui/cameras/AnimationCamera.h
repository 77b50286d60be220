#pragma once
#include "battle/ui/cameras/CameraLook.h"
#include "battle/ui/cameras/GameCameraBase.h"
#include "core/ids/battle.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

// The rig of a skill's own shot. It borrows the battle's render cameras, and plays its clip in step with its fighter's
// animation. It only shows: what the shot changes in the fight, SkillEffectVisual does. It is never on the camera
// manager's stack.
class AnimationCamera : public GameCameraBase {
public:
    static constexpr std::string_view PlayCamera = "PlayCamera";
    static constexpr std::string_view PlayCameraMirror = "PlayCamera_Mirror";
    static constexpr float animationCameraFov = 27;

    void OnCreated() override;
    void Initialize(int32_t uid) override;

    void OnEnabled() override {}

    void OnFrame() override;

    void OnDisabled() override {}

    void OnDestroyed() override;

    // Makes what the first shot would otherwise allocate.
    void PreLoad();

    // Begins the shot. No other may be running: see CameraManager::NowAnimationCamera.
    void Attach();

    // Ends the shot. Does nothing unless this camera has begun one.
    void Detach();

    engine::Camera* Camera() const override { return m_cameras.empty() ? nullptr : m_cameras.front().Get(); }

    std::vector<Ref<engine::Camera>> Cameras() const override { return m_cameras; }

    void CameraIn() override;
    void CameraOut() override;
    void Shake(const ShakeCameraData& data) override;
    void ShakeCancel(ShakeOrigin shakeOrigin) override;
    void SetTimeScaleEnable(bool enable) override;

    // Is found below the rig, or else added, on first use.
    Animator* animator();

    // Nothing calls this yet.
    SkillEffectBase* OwnerSkillEffect() const { return m_ownerSkillEffect; }

    // The clips for a fighter who faces Right, and for one who faces Left.
    Ref<AnimationClip> m_animation;
    Ref<AnimationClip> m_animationMirror;

    Animator::Mode m_updateMode = Animator::Mode::Frame; // the clock of the rig's animator

    // The owner and their pets are on the layer Event during the shot. Only a shot whose object has "intro", "win" or
    // "fail" in its name hides everybody else.
    bool camearaParentObjectOnly = false;

    // The field of view by the clip's frame. A curve without keys leaves it alone.
    AnimationCurve m_fovCurve;

    // SkillEffectVisual reads these two for the fighters. They stand upright during the shot.
    bool m_fixedInvertRotationZ = true;

    // Left or Right turns the owner, until the end of the skill.
    Movement_Direction m_fixedDirection = Movement_Direction::None;

    // Without effect: the camera manager shakes only rigs that are on its stack.
    bool m_useShakecamera = false;
    std::vector<Ref<Transform>> m_otherCameras;

    std::vector<Ref<engine::Camera>> m_cameras; // the template's own, off once the shot is over

    // Templates may list objects here. No shot makes copies of them, so the second list stays empty.
    std::vector<Ref<SceneObject>> CreateAnimationCameraList;
    std::vector<Ref<SceneObject>> m_createdAnimationCameraList;

    FIELDS_OF(AnimationCamera, GameCameraBase, m_animation, m_animationMirror, m_updateMode, camearaParentObjectOnly,
              m_fovCurve, m_fixedInvertRotationZ, m_fixedDirection, m_useShakecamera, m_otherCameras, m_cameras,
              CreateAnimationCameraList)

private:
    void AttachIngameCamera();
    void DetachIngameCamera();
    void MakeRoot();
    void ChooseLayers(engine::Camera* main, engine::Camera* map) const;
    void ShowOwner();
    void Isolate(const Actor& actor);
    void EndIsolation();
    bool IsMirrored() const;

    Ref<const Actor> m_owner;
    Ref<SkillEffectBase> m_ownerSkillEffect;
    Ref<Animator> m_animator;

    // Is turned for the mirrored clip.
    Ref<Transform> m_orbit;

    std::unique_ptr<ShakeCameraManager> m_shake;

    // The renderers that the shot has moved to the event layer, each with the layer that it came from.
    std::vector<std::pair<Ref<Renderer>, int32_t>> m_prevLayers;

    // The borrowed cameras hang under `m_root`, and return to `ingameCameraParent`.
    Ref<SceneObject> m_root;
    Ref<Transform> ingameCameraParent;
    Ref<engine::Camera> characterCam;
    Ref<engine::Camera> mapCam;
    CameraLook m_look;

    bool m_isAttached = false;
};
