#include "engine/graphics/Camera.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

namespace {
struct CameraTest : testing::Test {
    void SetUp() override
    {
        Application::Reset();
        Application::Machine().width = 1000;
        Application::Machine().height = 500;
        camera = SceneObject::Create("camera")->Add<Camera>();
        camera->transform->SetPosition({0, 1, -10});
        camera->fieldOfView = 90; // at distance 1 the screen is 2 high and 4 wide
    }

    void TearDown() override { Application::Machine() = {}; }

    Ref<Camera> camera;
};

void ExpectNear(Vec3 found, Vec3 expected)
{
    EXPECT_NEAR(found.x, expected.x, 0.01f);
    EXPECT_NEAR(found.y, expected.y, 0.01f);
    EXPECT_NEAR(found.z, expected.z, 0.01f);
}
} // namespace

TEST_F(CameraTest, ProjectsToPixelsFromTheBottomLeft)
{
    struct Case {
        const char* what;
        float turn;
        bool flat, mirrored;
        Vec3 point, screen;
    };

    const Case cases[] = {
        {"straight ahead", 0, false, false, {0, 1, 0}, {500, 250, 10}},
        {"up and right", 0, false, false, {10, 6, 0}, {750, 375, 10}},
        {"nearer is further out", 0, false, false, {5, 1, -5}, {750, 250, 5}},
        {"mirrored", 0, false, true, {10, 6, 0}, {250, 375, 10}},
        {"orthographic", 0, true, false, {5, 6, 90}, {750, 500, 100}},
        {"turned to the right", 90, false, false, {10, 1, -10}, {500, 250, 10}},
        {"behind: no distance in front", 0, false, false, {0, 1, -12}, {500, 250, -2}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        camera->transform->SetRotation(Quat::Euler(0, c.turn, 0));
        camera->orthographic = c.flat;
        camera->mirrored = c.mirrored;
        const Vec3 screen = camera->WorldToScreen(c.point);
        ExpectNear(screen, c.screen);
        ExpectNear(camera->ViewportToWorld(camera->ScreenToViewport(screen)), c.point);
    }
    camera->orthographic = false;
    camera->transform->SetRotation({});
    EXPECT_TRUE(std::isfinite(camera->WorldToScreen({1, 1, -10}).x)) << "level with the camera";
}

TEST_F(CameraTest, MainIsTheFirstThatRuns)
{
    EXPECT_FALSE(Camera::Main());
    const Ref<Camera> second = SceneObject::Create("second")->Add<Camera>();
    camera->object->tag = second->object->tag = "Main";
    EXPECT_EQ(Camera::Main(), camera);
    camera->SetEnabled(false);
    EXPECT_EQ(Camera::Main(), second);
}
