#include "core/ids/core.h"
#include "core/presentation/camera/GameCameras.h"
#include "core/presentation/camera/PositionSyncCamera.h"
#include "core/presentation/camera/ShakeCameraManager.h"
#include "core/presentation/camera/ZoomCamera.h"
#include "core/time/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

using Type = ShakeCamera_Type;
using Origin = ShakeCameraManager_ShakeOrigin;

namespace {
// A camera on its rig, and a second one that has to move with it.
struct Rig {
    Rig()
    {
        Application::Reset();
        Transform* rig = SceneObject::Create("rig")->transform;
        camera = SceneObject::Create("camera", rig)->Add<Camera>();
        extra = SceneObject::Create("map", rig)->Add<Camera>();
        for (const Ref<Camera>& each : {camera, extra})
            each->transform->SetLocalPosition(GameCameras::restPosition);
        GameCameras::game = camera;
        GameCameras::map = extra;
    }

    float Away() const { return Length(camera->transform->LocalPosition() - GameCameras::restPosition); }

    bool IsAtRest() const
    {
        return Away() == 0 && Dot(camera->transform->LocalRotation(), Quat{}) == 1 && camera->fieldOfView == 60 &&
               extra->fieldOfView == 60;
    }

    Ref<Camera> camera, extra;
};

// Steps until the camera rests again; how many frames it shook.
int32_t FramesUntilRest(const Rig& rig)
{
    int32_t frames = 0;
    do
        Application::Step(), ++frames;
    while (!rig.IsAtRest() && frames < 1000);
    return frames;
}
} // namespace

TEST(ShakeCamera, ShakesForItsTimeAndComesBack)
{
    const AnimationCurve curve{{{0, 2}, {0.25f, 2}}};

    struct Case {
        const char* what;
        ShakeCameraData shake;
        int32_t frames;
        float furthest;
    };

    const Case cases[] = {
        {"half a second, twice as strong", {.m_type = Type::Sphere, .m_intensity = 2, .m_timeScale = 0.5f}, 30, 2},
        {"along a curve", {.m_type = Type::Horizontal, .m_curve = &curve}, 15, 2},
        {"up and down", {.m_type = Type::Vertical, .m_intensity = 1, .m_timeScale = 0.5f}, 30, 1},
        {"the field of view", {.m_type = Type::ZoomInOut, .m_intensity = 3, .m_timeScale = 0.5f}, 30, 3},
        {"not at all", {.m_type = Type::None, .m_intensity = 1, .m_timeScale = 1}, 1, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Rig rig;
        const Ref<ShakeCamera> shake = rig.camera->object->Add<ShakeCamera>();
        int32_t ends = 0;
        shake->ended.Add(shake, [&] { ++ends, shake->SetEnabled(false); });
        const Ref<Transform> extras[] = {rig.extra->transform, nullptr};
        shake->Shake(c.shake, extras);
        int32_t frames = 0;
        float furthest = 0;
        while (ends == 0 && frames < 100) {
            Application::Step();
            ++frames;
            furthest = std::max({furthest, rig.Away(), rig.camera->fieldOfView - 60});
            EXPECT_EQ(rig.extra->fieldOfView, rig.camera->fieldOfView);
            EXPECT_EQ(rig.extra->transform->LocalPosition(), rig.camera->transform->LocalPosition());
        }
        EXPECT_EQ(frames, c.frames);
        EXPECT_LE(furthest, c.furthest + 1e-4f);
        EXPECT_GE(furthest, c.furthest / 2);
        EXPECT_TRUE(rig.IsAtRest());
    }
}

// However often it starts anew in the middle.
TEST(ShakeCamera, TheFieldOfViewDoesNotDrift)
{
    const Rig rig;
    const Ref<ShakeCamera> shake = rig.camera->object->Add<ShakeCamera>();
    for (int32_t i = 0; i < 20; ++i) {
        shake->Shake({.m_type = Type::ZoomInOut, .m_intensity = 5, .m_timeScale = 0.1f, .m_repeat = true});
        for (int32_t frame = 0; frame < 10; ++frame)
            Application::Step();
        EXPECT_LE(rig.camera->fieldOfView, 65);
    }
    shake->Shake({.m_type = Type::Sphere, .m_intensity = 1, .m_timeScale = 1});
    EXPECT_EQ(rig.camera->fieldOfView, 60);
    shake->Shake({.m_type = Type::ZoomInOut, .m_intensity = 5, .m_timeScale = 1});
    Application::Step();
    shake->Cancel();
    EXPECT_TRUE(rig.IsAtRest());
}

TEST(ShakeCamera, StandsStillWithTheGame)
{
    const Rig rig;
    const Ref<ShakeCamera> shake = rig.camera->object->Add<ShakeCamera>();
    shake->Shake({.m_type = Type::Sphere, .m_intensity = 1, .m_timeScale = 0.5f});
    Time::SetTimeScale(0);
    for (int32_t frame = 0; frame < 60; ++frame)
        Application::Step();
    EXPECT_TRUE(rig.IsAtRest());
    Time::SetTimeScale(1);
    EXPECT_EQ(FramesUntilRest(rig), 30);
}

TEST(ShakeCameraManager, AHigherOriginInterruptsALowerOne)
{
    const auto shake = [](Origin origin, float seconds, Type type = Type::Sphere) {
        return ShakeCameraData{.m_origin = origin, .m_type = type, .m_intensity = 1, .m_timeScale = seconds};
    };
    const Rig rig;
    ShakeCameraManager shakes(rig.camera->object);
    shakes.Shake({.m_type = Type::Sphere, .m_intensity = 1, .m_timeScale = 1}); // from nowhere
    shakes.Shake(shake(Origin::Max, 1));
    EXPECT_EQ(shakes.Current(), nullptr);

    // The lower one waits, whichever came first, and then plays in full.
    shakes.Shake(shake(Origin::SkillEffect, 0.5f, Type::ZoomInOut));
    ShakeCamera* const higher = shakes.Current();
    shakes.Shake(shake(Origin::Node, 0.25f, Type::ZoomInOut));
    EXPECT_EQ(shakes.Current(), higher);
    EXPECT_EQ(FramesUntilRest(rig), 30);
    ShakeCamera* const lower = shakes.Current();
    EXPECT_NE(lower, higher);
    EXPECT_EQ(FramesUntilRest(rig), 15);
    EXPECT_EQ(shakes.Current(), nullptr);

    // To cancel the lower one leaves the higher one alone.
    shakes.Shake(shake(Origin::Node, 1));
    shakes.Shake(shake(Origin::SkillEffect, 1));
    shakes.ShakeCancel(Origin::Node);
    EXPECT_EQ(shakes.Current(), higher);
    Application::Step();
    EXPECT_FALSE(rig.IsAtRest());
    shakes.ShakeCancelAll();
    EXPECT_EQ(shakes.Current(), nullptr);
    EXPECT_TRUE(rig.IsAtRest());
}

TEST(ZoomCamera, GoesThereHoldsAndComesBack)
{
    const Rig rig;
    const Ref<ZoomCamera> zoom = rig.camera->object->Add<ZoomCamera>();
    const auto after = [&](float seconds) {
        zoom->UpdateZoomCamera(seconds);
        EXPECT_EQ(rig.extra->fieldOfView, rig.camera->fieldOfView);
        return rig.camera->fieldOfView;
    };
    zoom->Zoom({.targetFOV = 40, .moveTime = 1, .remainTime = 1, .returnTime = 1}, 0.5f, false);
    EXPECT_FALSE(zoom->IsFocusing());
    EXPECT_FLOAT_EQ(after(0.25f), 65);
    EXPECT_FLOAT_EQ(after(0.75f), 80);
    EXPECT_FLOAT_EQ(after(1), 80);
    EXPECT_FLOAT_EQ(after(0.5f), 70);
    EXPECT_TRUE(zoom->IsRunning());
    EXPECT_FLOAT_EQ(after(0.5f), 60);
    EXPECT_FALSE(zoom->IsRunning());

    zoom->Zoom({.targetFOV = -20, .moveTime = 0, .remainTime = 1}, 1, true); // at once
    EXPECT_TRUE(zoom->IsFocusing());
    EXPECT_FLOAT_EQ(after(0), 40);
    zoom->Stop();
    EXPECT_EQ(rig.extra->fieldOfView, 60);

    Time::SetTimeScale(0.5f);
    Application::Step(0.5);
    zoom->Zoom(rig.extra->transform); // slow motion doesn't matter
    zoom->UpdateZoomCamera();
    EXPECT_FLOAT_EQ(rig.camera->fieldOfView, 45);
    EXPECT_FLOAT_EQ(after(0.5f), 30);
    EXPECT_FLOAT_EQ(after(1e6f), 30);
}

TEST(ZoomCamera, EasesAsTheEffectsAreTunedTo)
{
    using Move = ZoomCamera_MoveType;

    struct Case {
        Move type;
        float half;
    }; // what share of the way is gone after half the time

    const Case cases[] = {
        {Move::E01_InCubic_x3, 0.125f},   {Move::E02_InQuad_x2, 0.25f},      {Move::E03_Linear, 0.5f},
        {Move::E04_OutQuad_x2, 0.75f},    {Move::E05_OutCubic_x3, 0.875f},   {Move::E06_InQuart_x4, 0.0625f},
        {Move::E07_OutQuart_x4, 0.9375f}, {Move::E08_InOutQuad, 0.5f},       {Move::E11_InQuint, 0.03125f},
        {Move::E12_OutQuint, 0.96875f},   {Move::E14_InElastic, -0.015625f}, {Move::E15_OutElastic, -0.015625f},
        {Move::E17_InBounce, 0.234375f},  {Move::E18_OutBounce, 0.765625f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(NameOf(c.type));
        const Rig rig;
        const Ref<ZoomCamera> zoom = rig.camera->object->Add<ZoomCamera>();
        zoom->Zoom({.moveType = c.type, .targetFOV = 10, .moveTime = 1}, 1, false);
        zoom->UpdateZoomCamera(0.5f);
        EXPECT_NEAR(rig.camera->fieldOfView, 60 + 10 * c.half, 1e-3f);
        zoom->UpdateZoomCamera(0.7f); // a frame that ends later than the way
        EXPECT_NEAR(rig.camera->fieldOfView, 70, 1e-3f);
    }
}

TEST(PositionSyncCamera, StartsWhereTheMainCameraStands)
{
    for (const bool hasMain : {true, false}) {
        const Rig rig;
        rig.camera->transform->SetPosition({1, 2, 3});
        rig.camera->fieldOfView = 30;
        if (!hasMain)
            GameCameras::game = nullptr;
        const Ref<Camera> other = SceneObject::Create("other")->Add<Camera>();
        other->object->Add<PositionSyncCamera>();
        Application::Step();
        EXPECT_EQ(other->transform->Position(), hasMain ? (Vec3{1, 2, 3}) : Vec3{});
        EXPECT_EQ(other->fieldOfView, hasMain ? 30 : 60);
    }
}
