#include "engine/graphics/Camera.h"
#include "engine/ui/Text.h"
#include "tests/engine/Screen.h"

#include <gtest/gtest.h>

namespace {
std::string Show(const RectTransform& rect)
{
    const Bounds bounds = rect.WorldBounds();
    return fmt::format("{:g} {:g} {:g} {:g}", bounds.Min().x, bounds.Min().y, rect.LaidOutSize().x,
                       rect.LaidOutSize().y);
}
} // namespace

// Bottom left corner and size on the screen, read in the moment after the change.
TEST(Layout, RectanglesFollowTheirAnchors)
{
    struct Case {
        const char* what;
        Vec2 anchorMin, anchorMax, pivot, position, size;
        const char* place;
    };

    const Case cases[] = {
        {"in the middle", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {100, 50}, "590 335 100 50"},
        {"at the top right", {1, 1}, {1, 1}, {1, 1}, {-10, -20}, {100, 50}, "1170 650 100 50"},
        {"stretched, with margins", {0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-40, -20}, "20 10 1240 700"},
        {"along one side", {0, 0}, {1, 0}, {0, 0}, {0, 30}, {0, 50}, "0 30 1280 50"},
        {"never inside out", {0, 0}, {0, 0}, {0, 0}, {5, 5}, {-40, 50}, "5 5 0 50"},
    };
    Application::Reset();
    const Ref<RectTransform> rect = AddAt<RectTransform>(AddCanvas()->transform, {});
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        rect->anchorMin = c.anchorMin;
        rect->anchorMax = c.anchorMax;
        rect->pivot = c.pivot;
        rect->position = c.position;
        rect->size = c.size;
        EXPECT_EQ(Show(*rect), c.place);
    }
}

TEST(Layout, ChildrenStandOneAfterTheOther)
{
    using Kind = Layout::Kind;

    struct Child {
        Vec2 size;
        bool stretches = false;
        bool active = true;
        const char* text = nullptr;
    };

    struct Case {
        const char* what;
        Kind kind;
        std::vector<Child> children;
        const char* places;
    };

    // In a layout 400 wide with a padding of 10 and gaps of 20 x 5, cells of 80 x 30. Counted from its top left corner.
    const Case cases[] = {
        {"a column fills across where it stretches",
         Kind::Column,
         {{{100, 30}}, {{0, 40}, true}},
         "10,10 100x30  10,45 380x40 = 95"},
        {"what is off or has no size takes no room",
         Kind::Column,
         {{{100, 30}}, {{50, 50}, false, false}, {{50, 0}}, {{100, 30}}},
         "10,10 100x30  -  -  10,45 100x30 = 85"},
        {"a text is as high as its lines",
         Kind::Column,
         {{{100, 99}, true, true, "one line"}, {{100, 30}}},
         "10,10 380x25  10,40 100x30 = 80"},
        {"an empty text takes no room",
         Kind::Column,
         {{{100, 99}, true, true, ""}, {{100, 30}}},
         "-  10,10 100x30 = 50"},
        {"a row breaks, each line in the middle",
         Kind::Row,
         {{{200, 30}}, {{100, 20}}, {{100, 30}}},
         "40,10 200x30  260,10 100x20  150,45 100x30 = 85"},
        {"cells widen to fill the width",
         Kind::Grid,
         {{{80, 30}, true}, {{80, 30}, true}, {{80, 30}, true}},
         "10,10 80x30  110,10 80x30  210,10 80x30 = 50"},
        {"a child takes as many cells as it needs",
         Kind::Grid,
         {{{150, 30}, true}, {{80, 60}}, {{250, 30}, true}, {{80, 30}}},
         "10,10 180x30  210,10 80x60  10,80 280x30  310,80 80x30 = 120"},
        {"the next free place lies beside a high one",
         Kind::Grid,
         {{{80, 65}}, {{280, 30}, true}, {{280, 30}, true}},
         "10,10 80x65  110,10 280x30  110,45 280x30 = 85"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        const Ref<Layout> layout = AddAt<Layout>(AddCanvas()->transform, {0, 300, 400, 0});
        layout->kind = c.kind;
        layout->padding = 10;
        layout->spacing = {20, 5};
        layout->cellSize = {80, 30};
        layout->fit = true;
        const Ref<RectTransform> outer = layout->object->Get<RectTransform>();
        outer->pivot = {0, 1};
        std::vector<Ref<RectTransform>> children;
        for (const Child& each : c.children) {
            const Ref<RectTransform> child = AddAt<RectTransform>(layout->transform, {0, 0, each.size.x, each.size.y});
            child->anchorMin = {0, 1};
            child->anchorMax = {each.stretches ? 1.0f : 0.0f, 1};
            child->object->SetActive(each.active);
            if (each.text) {
                const Ref<Text> text = child->object->Add<Text>();
                text->text = each.text;
                text->size = 20;
            }
            children.push_back(child);
        }
        std::string places;
        for (const Ref<RectTransform>& child : children) {
            const Vec3 corner = child->WorldCorners()[1];
            const Vec2 size = child->LaidOutSize();
            const bool isPlaced = child->object->IsActive() && size.y > 0 && corner.y <= 300;
            places += isPlaced ? fmt::format("{:g},{:g} {:g}x{:g}  ", corner.x, 300 - corner.y, size.x, size.y) : "-  ";
        }
        places.resize(places.size() - 2);
        EXPECT_EQ(places + fmt::format(" = {:g}", outer->LaidOutSize().y), c.places);
    }
}

// What was just set reads back at once, also through what lies around it.
TEST(Layout, ChangesReadBackAtOnce)
{
    const Ref<Layout> column = AddAt<Layout>(AddCanvas()->transform, {0, 0, 300, 0});
    column->fit = true;
    const Ref<RectTransform> outer = column->object->Get<RectTransform>();
    const Ref<RectTransform> bar = AddAt<RectTransform>(column->transform, {0, 0, 528, 26});
    const Ref<Text> label = AddAt<Text>(column->transform, {0, 0, 300, 0});

    bar->SetWidth(bar->LaidOutSize().x * 0.725f);
    EXPECT_FLOAT_EQ(bar->LaidOutSize().x, 382.8f);
    bar->least.x = 200;
    bar->SetWidth(10);
    EXPECT_EQ(bar->LaidOutSize().x, 200);

    EXPECT_EQ(outer->LaidOutSize().y, 26);
    label->text = "one\ntwo";
    EXPECT_EQ(outer->LaidOutSize().y, 26 + 2 * 35);
    bar->object->SetActive(false);
    EXPECT_EQ(outer->LaidOutSize().y, 70);
    bar->object->SetActive(true);
    bar->transform->SetSiblingIndex(-1);
    EXPECT_EQ(bar->WorldCorners()[0].y, 0);
}

TEST(Layout, TransformAndRectangleFollowEachOther)
{
    const Ref<Canvas> canvas = AddCanvas();
    const Ref<RectTransform> rect = AddAt<RectTransform>(canvas->transform, {100, 50, 20, 10});
    EXPECT_EQ(rect->transform->Position(), (Vec3{100, 50, 0}));
    EXPECT_EQ(rect->transform->LocalPosition(), (Vec3{100 - 640, 50 - 360, 0}));
    rect->transform->SetLocalPosition({0, 0, 3});
    EXPECT_EQ(rect->position, (Vec2{640, 360}));
    rect->transform->SetPosition({10, 20, 0});
    EXPECT_EQ(rect->position, (Vec2{10, 20}));

    // Under another parent it keeps its place on the screen, or that from its anchors.
    const Ref<RectTransform> box = AddAt<RectTransform>(canvas->transform, {200, 200, 100, 100});
    rect->transform->SetParent(box->transform, Keep::World);
    EXPECT_EQ(rect->position, (Vec2{-190, -180}));
    rect->transform->SetParent(canvas->transform, Keep::Local);
    EXPECT_EQ(rect->transform->Position(), (Vec3{-190, -180, 0}));
}

TEST(Layout, CanvasesScaleWithTheScreen)
{
    struct Case {
        Vec2 screen;
        float match, scale;
    };

    const Case cases[] = {
        {{1280, 720}, 0, 2 / 3.0f}, {{2400, 1080}, 1, 1}, {{2400, 1080}, 0, 1.25f}, {{960, 1080}, 0.5f, 0.70710678f}};
    for (const Case& c : cases) {
        SCOPED_TRACE(fmt::format("{} x {}, {}", c.screen.x, c.screen.y, c.match));
        Application::Reset();
        Application::Machine().width = int32_t(c.screen.x);
        Application::Machine().height = int32_t(c.screen.y);
        const Ref<Canvas> canvas = SceneObject::Create("Canvas")->Add<Canvas>(), inner = AddCanvas(canvas->transform);
        canvas->match = c.match;
        EXPECT_NEAR(canvas->ScaleFactor(), c.scale, 1e-5f);
        EXPECT_EQ(inner->ScaleFactor(), canvas->ScaleFactor());
        EXPECT_NEAR(canvas->object->Get<RectTransform>()->LaidOutSize().x, c.screen.x / c.scale, 0.05f);
        EXPECT_NEAR(canvas->object->Get<RectTransform>()->WorldCorners()[2].x, c.screen.x, 0.05f);
    }
}

// Whatever draws a canvas, a point on the screen is the same local point.
TEST(Layout, ScreenPointsBecomeLocalOnes)
{
    for (const Canvas::Mode mode : {Canvas::Mode::Overlay, Canvas::Mode::Camera, Canvas::Mode::World}) {
        SCOPED_TRACE(NameOf(mode));
        Application::Reset();
        const Ref<Camera> camera = SceneObject::Create("Camera")->Add<Camera>();
        camera->orthographic = mode == Canvas::Mode::Camera;
        camera->transform->SetPosition({5, 6, 7});
        camera->transform->SetRotation(Quat::Euler(10, 90, 0));
        const Ref<Canvas> canvas = AddCanvas();
        canvas->mode = mode;
        canvas->camera = camera;
        const Ref<RectTransform> root = canvas->object->Get<RectTransform>();
        if (mode == Canvas::Mode::World) {
            root->size = {2, 1};
            canvas->transform->SetPosition(camera->transform->Position() + camera->transform->Forward() * 4);
            canvas->transform->SetRotation(camera->transform->Rotation());
        }
        const Ref<RectTransform> part = AddAt<RectTransform>(canvas->transform, {0, 0, 1, 1});
        const Vec3 corner = part->WorldCorners()[0],
                   seen = mode == Canvas::Mode::Overlay ? corner : camera->WorldToScreen(corner);
        EXPECT_NEAR(seen.x, mode == Canvas::Mode::World ? seen.x : 0, 0.05f);
        const std::optional<Vec2> local = part->FromScreen({seen.x, seen.y}, camera);
        ASSERT_TRUE(local);
        EXPECT_NEAR(local->x, 0, 0.05f);
        EXPECT_NEAR(local->y, 0, 0.05f);
    }
}
