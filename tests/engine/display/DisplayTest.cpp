#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/display/Display.h"
#include "engine/display/Gl.h"
#include "engine/display/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Icons.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/SkeletonGraphic.h"
#include "engine/ui/Text.h"
#include "tests/engine/Screen.h"
#include "tests/engine/TestFolder.h"

#include <gtest/gtest.h>

namespace {
constexpr uint32_t Sky = 0xff3d1f24; // 0xAABBGGRR
constexpr uint32_t Red = 0xff0000ff;
constexpr uint32_t Green = 0xff00ff00;
constexpr uint32_t Blue = 0xffff0000;
constexpr uint32_t White = 0xffffffff;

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

    static Ref<Renderer> AddUnlitBox(Vec3 position, Vec4 color, Vec3 size = {1, 1, 1})
    {
        const Ref<Renderer> box = AddBox(position, color);
        box->Own()->shader = "Unlit";
        box->transform->SetLocalScale(size);
        return box;
    }

    // It looks at the origin, where a metre is 62 pixels.
    static Ref<Camera> AddCamera()
    {
        const Ref<Camera> camera = SceneObject::Create("camera")->Add<Camera>();
        camera->transform->SetPosition({0, 0, -5});
        return camera;
    }

    TestFolder folder;
    Ref<Texture> picture;
};

struct Negative : Component {
    void OnImage(Texture& source, Texture& target) override
    {
        Material* levels = Material::Create("Levels");
        levels->values = {{"_InWhite", {1}}, {"_Gamma", {1}}, {"_OutBlack", {1}}, {"_OutWhite", {0}}};
        Display::Copy(source, target, levels);
    }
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

TEST_F(DisplayTest, APictureIsKeptForTheFramesThatWantItUnlessItIsAnOldOne)
{
    AddCamera();
    const Ref<Renderer> box = AddUnlitBox({}, {1, 0, 0, 1});
    const auto middle = [this] { return At(Draw(), 320, 180); };
    EXPECT_EQ(middle(), Red);
    box->object->SetActive(false);
    Application::Step(0.01);
    Display::KeepPicture();
    EXPECT_EQ(middle(), Red);
    Application::Step(0.01);
    EXPECT_EQ(middle(), Sky);

    // Nothing was drawn meanwhile, as in a program without a window.
    box->object->SetActive(true);
    Application::Step(0.01);
    Application::Step(0.01);
    Display::KeepPicture();
    EXPECT_EQ(middle(), Red);
}

TEST_F(DisplayTest, WhatIsDrawnElsewhereStaysWhereItIs)
{
    AddCamera();
    const Ref<Renderer> box = AddUnlitBox({}, {1, 0, 0, 1}, {0.5f, 0.5f, 0.5f});
    SceneObject* holder = SceneObject::Create("holder");
    box->transform->SetParent(holder->transform);

    holder->transform->DrawAt({1, 0, 0}, {});
    std::vector<uint32_t> pixels = Draw();
    EXPECT_EQ(At(pixels, 320, 180), Sky);
    EXPECT_EQ(At(pixels, 320 + 62, 180), Red);
    EXPECT_EQ(box->transform->Position().x, 0);

    holder->transform->DrawInPlace();
    pixels = Draw();
    EXPECT_EQ(At(pixels, 320, 180), Red);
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

TEST_F(DisplayTest, CrossingLimbsHideEachOtherByDepth)
{
    AddCamera();
    AddUnlitBox({}, {1, 0, 0, 1}, {4, 0.5f, 0.1f})->transform->SetRotation(Quat::Euler(0, 30, 0));
    AddUnlitBox({}, {0, 0, 1, 1}, {4, 0.5f, 0.1f})->transform->SetRotation(Quat::Euler(0, -30, 0));
    const std::vector<uint32_t>& pixels = Draw();
    EXPECT_EQ(At(pixels, 270, 180), Blue);
    EXPECT_EQ(At(pixels, 370, 180), Red);
}

// With the wrong winding, the outline's shell would cover the body.
TEST_F(DisplayTest, AMirroredFigureKeepsItsLightAndItsOutline)
{
    const Ref<Camera> camera = AddCamera();
    camera->fieldOfView = 15;
    SceneObject::Create("sun")->Add<Light>();
    const Ref<Renderer> body = AddBox({}, {1, 0, 0, 1});
    body->Own()->shader = "Character";
    body->Own()->Set("_OutlineColor", Vec4{0, 1, 0, 1});
    for (const auto& [scale, mirrored] : {std::pair{1.0f, false}, {-1.0f, false}, {1.0f, true}, {-1.0f, true}}) {
        SCOPED_TRACE(fmt::format("scale {}, camera mirrored {}", scale, mirrored));
        body->transform->SetLocalScale({scale, 1, 1});
        body->mesh = internal::BuiltInMesh("Ball");
        camera->mirrored = mirrored;
        const std::vector<uint32_t>& pixels = Draw();
        EXPECT_EQ(At(pixels, 320, 180), Red);
        EXPECT_EQ(At(pixels, 458, 180), Green);
    }
}

TEST_F(DisplayTest, ALaterCameraKeepsTheDepthOnlyWhenItClearsNothing)
{
    const Ref<Camera> map = AddCamera();
    const Ref<Camera> fighters = AddCamera();
    map->layers = 1 << 1;
    fighters->layers = 1 << 2;
    fighters->depth = 1;
    AddUnlitBox({}, {1, 0, 0, 1})->object->layer = 1;
    AddUnlitBox({0, 0, 2}, {0, 0, 1, 1}, {6, 1, 1})->object->layer = 2;
    AddUnlitBox({0, 0, -2}, {0, 1, 0, 1})->object->layer = 3;

    fighters->clear = Camera::Clear::Nothing;
    EXPECT_EQ(At(Draw(), 320, 180), Red);
    EXPECT_EQ(At(Draw(), 420, 180), Blue);

    fighters->clear = Camera::Clear::Color;
    fighters->overlay = true;
    map->stack = {fighters};
    EXPECT_EQ(At(Draw(), 320, 180), Blue);
    EXPECT_EQ(At(Draw(), 320, 150), Red) << "an overlay never clears the picture";
}

TEST_F(DisplayTest, OverlappingShadowsDarkenTheGroundOnce)
{
    const Ref<Camera> camera = AddCamera();
    camera->transform->SetPosition({0, 5, 0});
    camera->transform->SetRotation(Quat::Euler(90, 0, 0));
    SceneObject::Create("sun")->Add<Light>()->transform->SetRotation(Quat::Euler(30, 90, 0));
    AddUnlitBox({0, -0.5f, 0}, {1, 1, 1, 1}, {20, 1, 20});
    Transform* figure = SceneObject::Create("figure")->transform;
    AddUnlitBox({-3, 2, 0}, {1, 0, 0, 1}, {1, 1, 3})->transform->SetParent(figure);
    AddUnlitBox({-3, 2, 0}, {1, 0, 0, 1})->transform->SetParent(figure);
    EXPECT_EQ(At(Draw(), 350, 180), White);

    SceneObject::Create("shadow", figure)->Add<Renderer>();
    const std::vector<uint32_t>& pixels = Draw();
    EXPECT_NE(At(pixels, 350, 180), White);
    EXPECT_EQ(At(pixels, 350, 180), At(pixels, 350, 110));
}

TEST_F(DisplayTest, EveryShapeOfAnEffectShows)
{
    AddCamera();
    const Ref<ParticleSystem> effect = SceneObject::Create("effect")->Add<ParticleSystem>();
    effect->transform->SetPosition({0, -0.5f, 0});
    effect->transform->SetRotation(Quat::Euler(0, 60, 0));
    for (const EnumName& shape : NamesOf(ParticleSystem::Shape{})) {
        SCOPED_TRACE(shape.name);
        effect->shape = ParticleSystem::Shape(shape.value);
        effect->Play();
        effect->Simulate(0.4f);
        EXPECT_GT(std::ranges::count_if(Draw(), [](uint32_t pixel) { return pixel != Sky; }), 400);
    }
}

TEST_F(DisplayTest, AnImageEffectChangesTheWorldButNotTheInterface)
{
    const Ref<Camera> camera = AddCamera();
    camera->object->Add<Negative>();
    camera->object->Add<Overlay>();
    AddUnlitBox({0, 1, 0}, {1, 0, 1, 1});
    const std::vector<uint32_t>& pixels = Draw();
    EXPECT_EQ(At(pixels, 320, 118), Green);
    EXPECT_EQ(At(pixels, 320, 242), Sky ^ 0xffffff);
    EXPECT_EQ(At(pixels, 620, 340), Green);
}

TEST_F(DisplayTest, TheWorldIsDrawnOnlyWhereItShows)
{
    const Ref<Camera> camera = AddCamera();
    int32_t frames = 0;
    const Subscription counts = camera->afterDrawing.Subscribe([&] { ++frames; });
    AddUnlitBox({}, {1, 0, 0, 1});
    const Ref<Image> page = AddAt<Image>(AddCanvas()->transform, {0, 0, 640, 360});
    page->color = {0, 0, 1, 1};
    EXPECT_EQ(At(Draw(), 320, 180), Blue);
    EXPECT_EQ(At(Draw(), 0, 0), Sky) << "a corner is round";
    EXPECT_EQ(frames, 2);
    page->corner = 0;
    EXPECT_EQ(At(Draw(), 0, 0), Blue);
    EXPECT_EQ(frames, 2);
    page->color.a = 0;
    EXPECT_EQ(At(Draw(), 320, 180), Red);
    EXPECT_EQ(frames, 3);
}

TEST_F(DisplayTest, AStillCameraKeepsItsPicture)
{
    const Ref<Camera> camera = AddCamera();
    const Ref<Renderer> box = AddUnlitBox({}, {1, 0, 0, 1});
    for (const bool still : {true, false, true}) {
        camera->still = still;
        box->object->SetActive(true);
        EXPECT_EQ(At(Draw(), 320, 180), Red);
        box->object->SetActive(false);
        EXPECT_EQ(At(Draw(), 320, 180), still ? Red : Sky);
    }
}

TEST_F(DisplayTest, AStillPictureFollowsTheSettingOfSmoothEdges)
{
    const Ref<Camera> camera = AddCamera();
    camera->object->tag = "Main";
    camera->still = true;
    AddUnlitBox({}, {1, 0, 0, 1})->transform->SetRotation(Quat::Euler(0, 0, 20));
    for (const bool smooth : {true, false, true}) {
        camera->smoothEdges = smooth;
        const auto isOnEdge = [](uint32_t pixel) { return pixel != Red && pixel != Sky; };
        EXPECT_EQ(std::ranges::count_if(Draw(), isOnEdge) > 0, smooth);
    }
}

TEST_F(DisplayTest, CamerasAfterAStillOneDrawOn)
{
    const Ref<Camera> still = AddCamera(), moving = AddCamera();
    still->still = true;
    moving->clear = Camera::Clear::Depth;
    moving->depth = 1;
    moving->layers = 1 << 1;
    const Ref<Renderer> left = AddUnlitBox({-1, 0, 0}, {1, 0, 0, 1}), right = AddUnlitBox({1, 0, 0}, {0, 0, 1, 1});
    EXPECT_EQ(At(Draw(), 380, 180), Blue);

    left->object->SetActive(false);
    right->object->layer = 1;
    right->Own()->Set("_Color", {0, 1, 0, 1});
    EXPECT_EQ(At(Draw(), 260, 180), Red);
    EXPECT_EQ(At(Draw(), 380, 180), Green);

    Application::Machine().height = 300;
    EXPECT_EQ(At(Draw(), 260, 150), Sky) << "a picture of another size is drawn anew";
}

TEST_F(DisplayTest, AFrameThatHasChangedIsDrawnAnewAlsoUnderTheSameInterface)
{
    const Ref<Camera> still = AddCamera(), moving = AddCamera();
    still->still = true;
    moving->clear = Camera::Clear::Depth;
    moving->depth = 1;
    AddUnlitBox({}, {1, 0, 0, 1})->object->layer = 1;
    still->layers = 1;
    const Ref<RawImage> image = AddAt<RawImage>(AddCanvas()->transform, {0, 0, 100, 100});
    image->texture = Texture::Create(1, 1);
    const auto paint = [&](uint32_t pixel) {
        internal::Pixels& pixels = internal::PixelsOf(*image->texture);
        pixels.pixels = {pixel};
        pixels.isStandIn = false;
        ++pixels.version;
    };
    paint(Blue);
    EXPECT_EQ(At(Draw(), 320, 180), Red);
    moving->SetEnabled(false);
    EXPECT_EQ(At(Draw(), 320, 180), Sky) << "a camera no longer draws";
    EXPECT_EQ(At(Draw(), 50, 310), Blue);
    paint(Green);
    EXPECT_EQ(At(Draw(), 50, 310), Green) << "a picture has other pixels";
}

// The camera below stays as it is, so the frame still shows the last one when the upper camera's picture is kept.
TEST_F(DisplayTest, ACameraThatBecomesStillKeepsNothingOfTheInterface)
{
    const Ref<Camera> below = AddCamera(), above = AddCamera();
    below->still = true;
    above->layers = 0;
    above->clear = Camera::Clear::Nothing;
    above->depth = 1;
    const Ref<Image> image = AddAt<Image>(AddCanvas()->transform, {0, 0, 100, 100});
    Draw();
    const Subscription stopping = above->beforeDrawing.Subscribe([&] { above->still = true; });
    EXPECT_EQ(At(Draw(), 50, 310), White);
    image->SetEnabled(false);
    EXPECT_EQ(At(Draw(), 50, 310), Sky);
}

// The letters that no longer fit into the atlas are others in each frame.
TEST_F(DisplayTest, LettersThatFillTheAtlasLookTheSameInEachFrame)
{
    Application::Machine().width = Application::Machine().height = 3000;
    const Ref<Text> text = AddAt<Text>(AddCanvas()->transform, {0, 0, 3000, 3000});
    text->size = 300;
    text->outline = 6;
    for (char letter = '!'; letter <= '~'; ++letter)
        text->text += {letter, letter % 12 == 0 ? '\n' : ' '};
    const Ref<Texture> first = Display::Capture(), second = Display::Capture();
    const auto isAlike = [](uint32_t a, uint32_t b) { return std::abs(int32_t(a & 0xff) - int32_t(b & 0xff)) <= 1; };
    EXPECT_TRUE(std::ranges::equal(internal::PixelsOf(*first).pixels, internal::PixelsOf(*second).pixels, isAlike));
}

TEST_F(DisplayTest, AListCutsOffWhatReachesOverIt)
{
    const Ref<Canvas> canvas = AddCanvas();
    const Ref<ScrollArea> list = AddAt<ScrollArea>(canvas->transform, {100, 100, 200, 100});
    AddAt<Image>(list->transform, {0, -100, 150, 400})->color = {1, 0, 0, 1};
    const Ref<Text> label = AddAt<Text>(list->transform, {0, 110, 200, 40});
    label->text = "Hidden";
    AddAt<Image>(canvas->transform, {400, 0, 50, 360})->color = {0, 0, 1, 1};

    const std::vector<uint32_t>& pixels = Draw();
    EXPECT_EQ(At(pixels, 150, 159), Sky);
    EXPECT_EQ(At(pixels, 150, 160), Red);
    EXPECT_EQ(At(pixels, 150, 259), Red);
    EXPECT_EQ(At(pixels, 150, 260), Sky);
    EXPECT_EQ(At(pixels, 420, 50), Blue) << "what follows the list is whole";
    EXPECT_EQ(std::ranges::count(pixels, White), 0);

    label->object->Get<RectTransform>()->position.y = 30;
    EXPECT_GT(std::ranges::count(Draw(), White), 100);
}

TEST_F(DisplayTest, ATextIsAsWideAsItMeasures)
{
    struct Case {
        const char* text;
        bool display = false;
    };

    const Case cases[] = {
        {"Minimum fill"}, {"MAXIMUM HIT", true}, {"An <b>Important</b> <size=50>H</size>"},
        {"準備好了嗎"},   {"キャラクター"},      {"เลือกนักสู้"},
        {"파이터 선택"},
    };
    const Ref<Text> label = AddAt<Text>(AddCanvas()->transform, {20, 100, 600, 100});
    label->size = 40;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        label->text = c.text;
        label->display = c.display;
        for (const Text::Align align : {Text::Align::Left, Text::Align::Right}) {
            label->align = align;
            const float width = label->PreferredWidth();
            const float left = align == Text::Align::Left ? 20 : 620 - width;
            const std::vector<uint32_t>& pixels = Draw();
            int32_t first = 640;
            int32_t last = 0;
            for (int32_t i = 0; i < int32_t(pixels.size()); ++i)
                if (pixels[i] != Sky) {
                    first = std::min(first, i % 640);
                    last = std::max(last, i % 640);
                }

            // A letter leaves a little room at its sides, or leans out of it.
            EXPECT_NEAR(first, left, 5);
            EXPECT_NEAR(last + 1, left + width, 5);
        }
    }
}

TEST_F(DisplayTest, AFilledImageShowsItsPart)
{
    struct Case {
        const char* what;
        float amount;
        bool isRadial;
        bool flipX;

        // Which quarters are painted, clockwise from the top right.
        const char* quarters;
    };

    const Case cases[] = {
        {"from the left", 0.5f, false, false, "--xx"},  {"from the right", 0.5f, false, true, "xx--"},
        {"a quarter turn", 0.25f, true, false, "x---"}, {"three quarters", 0.75f, true, false, "xxx-"},
        {"anticlockwise", 0.25f, true, true, "---x"},   {"empty", 0, true, false, "----"},
    };
    const Ref<Image> image = AddAt<Image>(AddCanvas()->transform, {0, 260, 100, 100});
    image->isFilled = true;
    for (const Case& c : cases) {
        image->fillAmount = c.amount;
        image->isRadial = c.isRadial;
        image->flipX = c.flipX;
        const std::vector<uint32_t>& pixels = Draw();
        std::string painted;
        for (const auto& [x, y] : {std::pair{75, 25}, {75, 75}, {25, 75}, {25, 25}})
            painted += At(pixels, x, y) == White ? 'x' : '-';
        EXPECT_EQ(painted, c.quarters) << c.what;
    }
}

// The character fits into its rectangle, and a scale that changes only the height makes them taller, but not wider.
TEST_F(DisplayTest, AScaleStretchesACharacter)
{
    const Ref<SkeletonGraphic> character = AddAt<SkeletonGraphic>(AddCanvas()->transform, {0, 0, 200, 100});
    character->data = new SkeletonData;
    character->data->picture = Texture::Create(10, 10);
    internal::PixelsOf(*character->data->picture).isStandIn = false;
    character->transform->SetLocalScale({1, 2, 1});
    const std::vector<uint32_t>& pixels = Draw();
    EXPECT_EQ(At(pixels, 100, 170), White);
    EXPECT_EQ(At(pixels, 30, 170), Sky);
}

TEST_F(DisplayTest, WhatIsBrokenIsLoggedOnceAndTheRestIsDrawn)
{
    struct Case {
        const char* reason;
        void (*spoil)(Renderer& box, Image& image);
    };

    const Case cases[] = {
        {"no triangles", [](Renderer& box, Image&) { box.mesh = Mesh::Create("empty"); }},
        {"no triangles",
         [](Renderer& box, Image&) {
             box.mesh = Mesh::Create("wild");
             box.mesh->triangles = {0, -1, 99};
         }},
        {"no material", [](Renderer& box, Image&) { box.materials = {}; }},
        {"texture has been destroyed",
         [](Renderer& box, Image&) { DestroyNow(box.Own()->textures["_MainTex"] = Texture::Create(1, 1)); }},
        {"transform is not a number", [](Renderer& box, Image&) { box.transform->SetLocalPosition({NAN, 0, 0}); }},
        {"size is not a number", [](Renderer&, Image& image) { image.transform->SetLocalScale({NAN, 1, 1}); }},
        {"no such icon", [](Renderer&, Image& image) { image.sprite = Icons::SpriteOf("no-such-icon"); }},
    };
    AddCamera();
    AddUnlitBox({}, {1, 0, 0, 1});
    const Ref<Canvas> canvas = AddCanvas();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.reason);
        const Ref<Renderer> box = AddBox({2, 0, 0}, {1, 1, 1, 1});
        const Ref<Image> image = AddAt<Image>(canvas->transform, {0, 0, 50, 50});
        const Ref<Image> after = AddAt<Image>(canvas->transform, {0, 310, 50, 50});
        c.spoil(*box, *image);
        std::vector<std::string> lines;
        const Subscription listens = Log::written.Subscribe([&](LogLevel, std::string line) { lines.push_back(line); });
        EXPECT_EQ(At(Draw(), 320, 180), Red);
        EXPECT_EQ(At(Draw(), 25, 25), White);
        ASSERT_EQ(lines.size(), 1u);
        EXPECT_TRUE(lines[0].ends_with(c.reason)) << lines[0];
        for (SceneObject* object : {box->object, image->object, after->object})
            DestroyNow(object);
    }
}

TEST_F(DisplayTest, AScreenOfAnyShapeIsDrawn)
{
    AddCamera();
    AddUnlitBox({}, {1, 0, 0, 1});
    const Ref<Canvas> canvas = AddCanvas();
    canvas->match = -1;
    AddAt<Text>(canvas->transform, {0, 0, 100, 40})->text = "Aa 日本 한글 ไทย \xff";
    for (const auto& [width, height] : {std::pair{1, 1}, {3, 900}, {2001, 15}}) {
        Application::SetResolution(width, height, false);
        EXPECT_EQ(Draw().at(height / 2 * width + width / 2) == Red, height > 1) << width << " x " << height;
    }
    Application::SetResolution(1'000'000, 10, false);
    EXPECT_FALSE(Display::Capture());
}

TEST_F(DisplayTest, AWindowDrawsEachFrame)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Application::Start({});
    int32_t frames = 0;
    const Subscription counts = AddCamera()->afterDrawing.Subscribe([&] { ++frames; });
    AddUnlitBox({}, {1, 0, 0, 1});
    Application::Step();
    Application::Step();
    EXPECT_EQ(frames, 2);
    EXPECT_EQ(At(Draw(), 320, 180), Red);

    // A picture of this shape leaves one column of the window free.
    Application::SetResolution(639, 360, false);
    Application::Step();
    uint32_t lastColumn = 0;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glReadPixels(639, 180, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &lastColumn);
    EXPECT_EQ(lastColumn & 0xffffff, 0u) << "what was there before has gone";
    Application::SetResolution(640, 360, false);

    internal::CloseWindow();
    unsetenv("SDL_VIDEODRIVER");
    unsetenv("SDL_AUDIODRIVER");
    EXPECT_EQ(At(Draw(), 320, 180), Red) << "a picture can still be taken without it";
}
