#pragma once
#include "battle/entities/base/MovingEntity.h"
#include "battle/entities/stage/MovingWallCenterPosition.h"
#include "battle/ui/cameras/CameraLook.h"
#include "battle/ui/cameras/GameCameraBase.h"
#include "core/ids/battle.h"
#include "engine/scene/SceneObject.h"

// The rig that follows the fighters along the battle's axis. Its nodes are root > arm > origin > render cameras. The
// first rig's render cameras serve the whole battle, and later rigs destroy their own.
class InGameCamera : public GameCameraBase {
public:
    using TypeMove = ids::InGameCamera_TypeMove;
    using CameraOneway = ids::InGameCamera_CameraOneway;
    using CameraPresetCondition = ids::InGameCamera_CameraPresetCondition;
    using CameraSet = ids::InGameCamera_CameraSet;

    // A pose of the arm, and the rule by which the root follows.
    struct CamPreset {
        TypeMove m_moveType = TypeMove::CharacterForward;
        bool m_useFixedSpeed = false; // the root follows at an even speed instead of slowing down at its goal
        float m_conditionRange = 0;   // metres between the fighters up to which the preset holds
        Ref<Transform> m_transform;   // the arm's pose
        FIELDS(CamPreset, m_moveType, m_useFixedSpeed, m_conditionRange, m_transform)
    };

    // Where the render cameras rest below a rig's origin, and below an animation camera's.
    static constexpr Vec3 defalutCameraPosition{0, 0, -5};
    static constexpr Vec3 AnimationCameraPosition{0, 0, 0};

    static Vec3 DefaultCameraPosition();

    // These set both of the battle's render cameras.
    static void SetFov(float degrees);
    static void SetLocalPosition(Vec3 position);
    static void SetLocalRotation(Quat rotation);
    static void SetPosition(Vec3 position);
    static void SetRotation(Quat rotation);

    // These prepare the render cameras for an animation camera's shot, and put them to rest after it.
    void SetPreFov();
    static void SetNewFov();

    void OnCreated() override;
    void Initialize(int32_t uid) override;
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    // Lets go of the cameras, the target and the walls at the end of a battle.
    void Release();

    engine::Camera* Camera() const override { return m_mainCamera; }

    std::vector<Ref<engine::Camera>> Cameras() const override { return {m_mainCamera, m_mapCamera}; }

    void CameraIn() override;
    void CameraOut() override;

    // Takes the render cameras back from an animation camera that has gone away with them.
    void DetachIngameCamera();

    // Shakes and zooms. Only the local player's fighter zooms, unless its effect says otherwise.

    void Shake(const ShakeCameraData& data) override;
    void ShakeCancel(ShakeOrigin shakeOrigin) override;
    void Zoom(const SkillZoom& zoom) override;
    void Zoom(const SkillImpactInfo* impact) override;
    void Zoom(Transform* node) override;
    void StopCameraWorking() override;
    void SetTimeScaleEnable(bool enable) override;
    float GetTargetFOV() const override;

    bool UseZoomCamera() const override { return m_useZoom; }

    // Targets and walls.

    const BaseEntity* Target() const override { return m_targetEntity; }

    // An entity that can't move leaves the rig without a target.
    void SetTarget(const BaseEntity* target) override;

    // Ignores an entity that can't move.
    void SetOtherTarget(const BaseEntity* other);

    void ClearOtherTarget() { m_enemyEntity = nullptr; }

    void SetActiveWall(bool isActive);

    // Following.

    // Jumps to the place that the rig would otherwise glide to.
    virtual void MoveToTarget();

    void ToggleCamera(int32_t presetIndex) { m_cureentPresetIndex = presetIndex; }

    Vec3 distanceToTarget() const;

    // The share of its way that a wall which follows the rig covers in this frame. The root covers half as much again.
    float Speed() const;

    // Nothing calls these yet.
    void ShakeCancelAll();

    void SetZoomUse(bool use) { m_useZoom = use; }

    bool ActiveWall() const { return m_isActiveWall; }

    // A paused rig stands still.
    bool pause = false;

    // The template sets the rest.
    Ref<engine::Camera> m_mainCamera;
    Ref<engine::Camera> m_mapCamera;

    // The poses of the arm, by rising distance of the fighters.
    std::vector<CamPreset> CamPresets;

    // What chooses the preset. With None it is the first; with DistanceWithOtherTargets the first that has a range,
    // because no rig measures the distance yet.
    CameraPresetCondition m_cameraPresetCondition = CameraPresetCondition::None;

    // The rates at which the root follows, per second: without a zoom and with one.
    float m_cameraReverseTime = 0.1f;
    float m_zoomSpeed = 4;

    // How far the rig looks ahead of the fighter.
    float m_distanceToTarget = 1.5f;

    float m_maxY = 2;               // metres that the root may rise
    bool m_useZoom = true;          // skills may zoom
    bool m_useZoomFocusing = false; // a zoom also moves to its target
    float m_zoomPercentage = 1;     // a factor on the zooms of skills

    // The fighter is kept this share of the screen's width away from its edges.
    bool m_useCameraOutCheck = true;
    float m_viewportFollow = 0.13f;
    CameraOneway m_onewayDirection = CameraOneway::None; // LeftOnly and RightOnly leave only that edge, Fixed neither

    Ref<SceneObject> m_wall;                          // carries the walls that limit how far the fighters can part
    Ref<const MovingWallCenterPosition> m_centerWall; // the duel's moving wall, which the program sets

    FIELDS_OF(InGameCamera, GameCameraBase, m_mainCamera, m_mapCamera, CamPresets, m_cameraPresetCondition,
              m_cameraReverseTime, m_zoomSpeed, m_distanceToTarget, m_maxY, m_useZoom, m_useZoomFocusing,
              m_zoomPercentage, m_useCameraOutCheck, m_viewportFollow, m_onewayDirection, m_wall, m_centerWall)

protected:
    // These run late in each frame, in this order: they move the root, choose the preset, and pose the arm.
    virtual void UpdateRoot();
    virtual void UpdatePresetState();
    virtual void UpdatePresetCamera();

    // May move the root across the battle's axis.
    virtual void CheckMoveAbleRight(Vec3& /*vecMove*/, bool /*forceMove*/) {}

    Ref<const MovingEntity> m_targetEntity;
    Ref<const MovingEntity> m_enemyEntity;

    // The arm.
    Ref<Transform> m_tfParent;

private:
    void ShareRenderCameras();
    const CamPreset& CurrentPreset() const;
    Vec3 GoalOffset(TypeMove type) const;
    void CheckMoveAbleForward(Vec3& vecMove, float moveSpeed, bool useFixedSpeed) const;
    void CheckCharacterScreenOut(Vec3& vecMove) const;
    bool AcceptsSkillZooms() const;

    std::unique_ptr<ShakeCameraManager> m_shake;
    Ref<ZoomCamera> m_zoom;
    CameraLook m_look;
    int32_t m_cureentPresetIndex = 0;
    float m_presetConditionValue = 0;
    Vec3 m_prevDistanceTotarget;
    Vec3 m_vecPrevPos;
    bool m_isActiveWall = false;
    bool cameraInActiveCheck = true;
};
