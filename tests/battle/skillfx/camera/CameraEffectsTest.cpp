#include "battle/combat/managers/CameraManager.h"
#include "battle/skillfx/camera/CameraMoves.h"
#include "battle/skillfx/camera/ViewEffects.h"
#include "engine/graphics/Lighting.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

static Transform* CameraMarkAt(Vec3 position)
{
    Transform* mark = SceneObject::Create("Mark")->transform;
    mark->SetPosition(position);
    return mark;
}

TEST(CameraEffects, APathIsFlownThroughItsPointsEvenAfterItsEffectIsOff)
{
    SkillEffectCameraPath* effect = SceneObject::Create("Effect")->Add<SkillEffectCameraPath>();
    effect->m_camera = CameraMarkAt({9, 9, 9});
    effect->m_lookat = CameraMarkAt({4, 0, 5});
    effect->m_path = {CameraMarkAt({}), CameraMarkAt({1, 2, 0}), CameraMarkAt({4, 0, 0})};
    effect->m_fTime = 1;
    effect->StartEffect();
    EXPECT_EQ(effect->m_camera->Position(), Vec3{});

    effect->object->SetActive(false);
    for (const Transform* point : {effect->m_path[1].Get(), effect->m_path[2].Get()}) {
        for (int32_t frame = 0; frame < 30; ++frame)
            Application::Step();
        EXPECT_LT(Length(effect->m_camera->Position() - point->Position()), 1e-3f);
    }
    EXPECT_NEAR(effect->m_camera->Forward().z, 1, 1e-4f);
}

TEST(CameraEffects, TheSunIsHeldAndThenTurnsBack)
{
    Transform* sun = SceneObject::Create("Sun")->Add<Light>()->transform;
    sun->SetRotation(Quat::Euler(0, 20, 0));
    SkillEffectSetDirectionalLight* effect = SceneObject::Create("Effect")->Add<SkillEffectSetDirectionalLight>();
    effect->m_applyRotation = {0, 100, 0};
    effect->m_blendingPercent = 50;
    effect->Initialize(10);
    effect->Run();
    for (const auto& [time, yaw] : {std::pair{0.0f, 100}, {0.5f, 100}, {0.75f, 60}, {1.0f, 20}}) {
        effect->UpdateEffect(time);
        EXPECT_NEAR(sun->Rotation().Euler().y, yaw, 0.01f) << "at " << time;
    }
}

TEST(CameraEffects, AnObjectReturnsFromTheMapCameraAfterARepeatedStart)
{
    SceneObject::Create("Camera")->tag = "MapCamera";
    Transform* skill = CameraMarkAt({});
    SkillEffectBase* effect = SceneObject::Create("Effect", skill)->Add<SkillEffectMapCameraAttachObject>();
    effect->StartEffect();
    effect->StartEffect();
    EXPECT_EQ(effect->transform->Parent()->object->name, "Camera");
    effect->EndEffect();
    EXPECT_EQ(effect->transform->Parent(), skill);
}
