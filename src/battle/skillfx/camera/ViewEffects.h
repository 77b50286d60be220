#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"
#include "engine/math/Curve.h"
#include "engine/physics/Physics.h"

// Moves its object from its own place towards the camera, so that the fighters don't hide it.
class SkillEffectDistanceFromCamera : public SkillEffectBase, public IMementoExeclude {
public:
    void OnCreated() override;
    void StartEffect() override;

    float m_distance = 0; // metres
    FIELDS_OF(SkillEffectDistanceFromCamera, SkillEffectBase, m_distance)

private:
    Vec3 m_originLocalPosition;
};

// Hangs its object in front of the map camera, where it covers the stage but not the fighters.
class SkillEffectMapCameraAttachObject : public SkillEffectBase, public IMementoExeclude {
public:
    SkillBehaviour type() const override { return SkillBehaviour::Fadeout; }

    void StartEffect() override;
    void EndEffect() override;

    FIELDS_OF(SkillEffectMapCameraAttachObject, SkillEffectBase)

private:
    Ref<Transform> m_oldParent;
    Ref<Transform> m_trMapCamera;
};

// Tints the stage behind the fighters with the battle's map canvas.
class SkillEffectMapCameraAttachTexture : public SkillEffectBase, public IMementoExeclude {
public:
    SkillBehaviour type() const override { return SkillBehaviour::Fadeout; }

    void OnCreated() override { IsPreLoad = true; }

    void PreLoad() override { PlaceCanvas(); }

    void StartEffect() override;
    void UpdateEffect() override;
    void EndEffect() override;

    // The tint from the effect's start to its end.
    Gradient m_gradient;

    Ref<MapTextureCanvas> m_mapTextureCanvas; // without one the battle's own is used
    FIELDS_OF(SkillEffectMapCameraAttachTexture, SkillEffectBase, m_gradient, m_mapTextureCanvas)

private:
    // Hangs the canvas on the camera, if there is one.
    void PlaceCanvas();
};

// Hides layers from the current cameras. The end shows them to every camera, also to one that never saw them.
class SkillEffectCullingLayer : public SkillEffectBase, public IMementoExeclude {
public:
    void StartEffect() override;
    void EndEffect() override;

    LayerMask m_clearMask = 0; // the layers to hide
    FIELDS_OF(SkillEffectCullingLayer, SkillEffectBase, m_clearMask)
};

// Turns the stage's sun while the effect runs. All rotations are Euler angles in degrees.
class SkillEffectSetDirectionalLight : public SkillEffectBase, public IMementoExeclude {
public:
    using SkillEffectBase::UpdateEffect;

    void Initialize(float animationFrame) override;
    void StartEffect() override;
    void UpdateEffect(float animationTime) override;
    void EndEffect() override;

    // Returns the rotation that belongs to the owner's present facing.
    Vec3 ApplyRotation() const;

    // From this percentage of the skill on, the sun turns back gradually. A negative value holds it to the effect's
    // end.
    float m_blendingPercent = -1;

    // The second is for an owner who faces Left, unless `DefaultDirection` is Left too. Zero keeps the stage's own.
    Vec3 m_applyRotation;
    Vec3 m_applyRotationInverse;

    Movement_Direction DefaultDirection = Movement_Direction::Right;
    FIELDS_OF(SkillEffectSetDirectionalLight, SkillEffectBase, m_blendingPercent, m_applyRotation,
              m_applyRotationInverse, DefaultDirection)

private:
    void TurnLight(Vec3 angles);

    Vec3 m_cachedRotation;
    Ref<Light> m_mainLight;
    bool m_isWorking = false;
};
