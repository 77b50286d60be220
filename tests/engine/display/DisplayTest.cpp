#include "engine/base/Files.h"
#include "engine/display/Display.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tests/engine/TestFolder.h"

#include <gtest/gtest.h>

namespace {
constexpr uint32_t Sky = 0xff3d1f24; // 0xAABBGGRR

struct DisplayTest : testing::Test {
    void SetUp() override
    {
        Application::Reset();
        Application::Start({.headless = true});
        Application::Machine().width = 640;
        Application::Machine().height = 360;
    }

    void TearDown() override { Application::Machine() = {}; }

    // The frame as it was written and read back.
    const std::vector<uint32_t>& Draw()
    {
        std::string bytes;
        EXPECT_TRUE(Display::SaveFrame(folder.path + "/new folder/frame.png"));
        EXPECT_EQ(Files::Read(folder.path + "/new folder/frame.png", bytes), FileError::None);
        picture = Texture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}, "frame");
        return internal::PixelsOf(*picture).pixels;
    }

    // From the top left.
    static uint32_t At(const std::vector<uint32_t>& pixels, int32_t x, int32_t y)
    {
        return pixels.at(size_t(y) * 640 + x);
    }

    static Ref<Renderer> AddBox(Vec3 position, Vec4 color)
    {
        const Ref<Renderer> box = SceneObject::Create("box")->Add<Renderer>();
        box->mesh = internal::BuiltInMesh("Box");
        box->transform->SetPosition(position);
        box->materials = {Material::Create("Plain")};
        box->Own()->Set("_Color", color);
        return box;
    }

    TestFolder folder;
    Ref<Texture> picture;
};

struct Overlay : Component {
    void OnOverlay() override { Display::Box({600, 0, 40, 40}, "", {0, 1, 0, 1}); }
};
} // namespace

TEST_F(DisplayTest, NearBoxesCoverFarOnesAndTheInterfaceCoversAll)
{
    const Ref<Camera> camera = SceneObject::Create("camera")->Add<Camera>();
    camera->transform->SetPosition({0, 0, -5});
    AddBox({0, 0, 0}, {1, 0, 0, 1});
    AddBox({0.5f, 0, 3}, {0, 0, 1, 1})->transform->SetLocalScale({3, 1, 1});
    AddBox({0, 0, -8}, {0, 1, 0, 1}); // behind the camera
    SceneObject::Create("overlay")->Add<Overlay>();

    SceneObject* screen = SceneObject::Create("screen");
    screen->Add<Canvas>()->referenceSize = {640, 360};
    const Ref<Image> panel = SceneObject::Create("panel", screen->transform)->Add<Image>();
    panel->color = {1, 1, 0, 1};
    panel->object->Get<RectTransform>()->size = {100, 40};
    panel->object->Get<RectTransform>()->position = {-200, 100};

    const std::vector<uint32_t>& pixels = Draw();
    ASSERT_EQ(pixels.size(), 640u * 360);
    EXPECT_EQ(At(pixels, 10, 10), Sky);
    const uint32_t near = At(pixels, 320, 180), far = At(pixels, 400, 180);
    EXPECT_GT(near & 0xff, 100u);
    EXPECT_EQ(near & 0xffff00, 0u) << "red alone";
    EXPECT_GT(far >> 16 & 0xff, 100u);
    EXPECT_EQ(far & 0xffff, 0u) << "blue alone";
    EXPECT_EQ(At(pixels, 120, 80), 0xff00ffffu) << "the panel's middle";
    EXPECT_EQ(At(pixels, 100, 60), 0xff00ffffu) << "its upper edge";
    EXPECT_EQ(At(pixels, 70, 60), Sky) << "its corner is round";
    EXPECT_EQ(At(pixels, 620, 340), 0xff00ff00u) << "drawn by a component";
}

TEST_F(DisplayTest, CamerasDrawByDepthAndFromTheirStacks)
{
    auto add = [](float depth, Color background, bool overlay, std::string& order, const char* name) {
        const Ref<Camera> camera = SceneObject::Create(name)->Add<Camera>();
        camera->depth = depth;
        camera->clear = Camera::Clear::Color;
        camera->background = background;
        camera->overlay = overlay;
        camera->beforeDrawing.Add(camera, [&order, name] { order += name; });
        return camera;
    };
    std::string order;
    add(2, {0, 0, 1, 1}, false, order, "last ");
    const Ref<Camera> first = add(1, {1, 0, 0, 1}, false, order, "first ");
    const Ref<Camera> above = add(0, {0, 1, 0, 1}, true, order, "above ");
    add(9, {0, 1, 0, 1}, true, order, "in no stack ");
    first->stack = {above};
    Application::Step();
    EXPECT_EQ(order, "") << "without a window only a saved frame is drawn";
    EXPECT_EQ(At(Draw(), 5, 5), 0xffff0000u);
    EXPECT_EQ(order, "first above last ");
}
