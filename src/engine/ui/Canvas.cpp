#include "engine/ui/Canvas.h"

#include "engine/graphics/Camera.h"
#include "engine/physics/Layers.h"
#include "engine/scene/RunningList.h"
#include "engine/scene/SceneInternal.h"
#include "engine/system/Application.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/UiInternal.h"

#include <tuple>

namespace engine {
using internal::Ui;
REGISTER(Canvas);
REGISTER(CanvasGroup);

void Canvas::OnAttached()
{
    Ui::PartsBeside(*this).canvas = this;
}

void CanvasGroup::OnAttached()
{
    Ui::PartsBeside(*this).group = this;
}

Ref<Canvas> Canvas::Root() const
{
    return Ui::RootCanvas(*transform);
}

float Canvas::ScaleFactor() const
{
    return static_cast<float>(Ui::PixelsPerUnit(*Root().operator->()));
}

namespace internal {
RUNNING_LIST(Canvas);

Canvas* Ui::RootCanvas(const Transform& transform)
{
    Canvas* root = nullptr;
    for (const Transform* above = &transform; above; above = above->Parent())
        if (const RectTransform* rect = RectOf(*above))
            if (Canvas* canvas = rect->m_parts.canvas)
                root = canvas;
    return root;
}

bool Ui::FillsScreen(const RectTransform& rect)
{
    const Canvas* canvas = rect.m_parts.canvas;
    return canvas && canvas->mode != Canvas::Mode::World && RootCanvas(*rect.transform) == canvas;
}

const Camera* Ui::CameraOf(const Canvas* root)
{
    if (!root || root->mode == Canvas::Mode::Overlay)
        return nullptr;
    if (root->mode == Canvas::Mode::World && !root->camera)
        return Camera::Main();
    return root->camera;
}

double Ui::PixelsPerUnit(const Canvas& root)
{
    const Device& screen = Application::Machine();
    const Vec2 reference = root.referenceSize;
    if (root.mode == Canvas::Mode::World || reference.x <= 0 || reference.y <= 0)
        return 1;
    const double across = std::max(1, screen.width) / double(reference.x),
                 upwards = std::max(1, screen.height) / double(reference.y);
    if (root.match < 0)
        return std::min(across, upwards);
    if (root.match == 0 || across == upwards)
        return across;
    return root.match == 1 ? upwards : double(Pow(float(across), 1 - root.match)) * Pow(float(upwards), root.match);
}

float Ui::PixelsPerUnit(const RectTransform& rect)
{
    const Canvas* root = RootCanvas(*rect.transform);
    if (!root)
        return 1;
    float scale = static_cast<float>(PixelsPerUnit(*root));
    for (const Transform* each = rect.transform; each != root->transform; each = each->Parent())
        scale *= each->LocalScale().x;
    return scale != 0 ? std::abs(scale) : 1;
}

Rect BoundingRect(const std::array<Vec2, 4>& corners)
{
    Vec2 low = corners[0], high = corners[0];
    for (const Vec2& corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect Intersection(const Rect& a, const Rect& b)
{
    const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    return {left, bottom, std::max(0.0f, std::min(a.x + a.width, b.x + b.width) - left),
            std::max(0.0f, std::min(a.y + a.height, b.y + b.height) - bottom)};
}

Rect Ui::AreaOf(const RectTransform& rect)
{
    const Camera* eye = CameraOf(RootCanvas(*rect.transform));
    std::array<Vec2, 4> corners;
    std::array<Vec3, 4> points = rect.WorldCorners();
    for (size_t i = 0; i < 4; ++i) {
        const Vec3 point = eye ? eye->WorldToScreen(points[i]) : points[i];
        corners[i] = {point.x, point.y};
    }
    return BoundingRect(corners);
}

void Ui::Shade(const Graphic* graphic, Color color, bool isHidden)
{
    if (graphic)
        graphic->m_shade = {LayoutPass::current, color, isHidden};
}

const Graphic::Shade* Ui::ShadeOf(const Graphic& graphic)
{
    return graphic.m_shade.pass == LayoutPass::current ? &graphic.m_shade : nullptr;
}

bool PlacedGraphic::Covers(Vec2 point) const
{
    if (point.x < clip.x || point.y < clip.y || point.x > clip.x + clip.width || point.y > clip.y + clip.height)
        return false;
    int32_t left = 0, right = 0; // of how many edges the point lies
    float area = 0;
    for (size_t i = 0; i < 4; ++i) {
        const Vec2 edge = corners[(i + 1) % 4] - corners[i], to = point - corners[i], next = corners[i] - corners[0];
        const float side = edge.x * to.y - edge.y * to.x;
        left += side >= 0;
        right += side <= 0;
        area += next.x * edge.y - next.y * edge.x;
    }
    return area != 0 && (left == 4 || right == 4);
}

// Where the local points of an object lie: on the screen, or in the world.
struct Frame {
    Vec3 origin, x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};

    Vec3 Along(Vec3 vector) const { return x * vector.x + y * vector.y + z * vector.z; }

    Vec3 At(Vec3 point) const { return origin + Along(point); }

    Frame Into(const Transform& child) const
    {
        const Pose pose = Ui::PoseOf(child);
        const Vec3 scale = pose.scale, place = At(pose.position);
        const Quat turn = pose.rotation;
        if (turn.x == 0 && turn.y == 0 && turn.z == 0)
            return {place, x * scale.x, y * scale.y, z * scale.z};
        return {place, Along(turn * Vec3{scale.x, 0, 0}), Along(turn * Vec3{0, scale.y, 0}),
                Along(turn * Vec3{0, 0, scale.z})};
    }
};

// Goes through the tree of a canvas and notes its graphics.
struct Collector {
    // What an object has from those above it.
    struct Outer {
        Frame frame;
        Rect clip;
        const ScrollArea* scrollArea = nullptr;
        float alpha = 1, fade = 1; // fade: of widgets that can't be used
        bool receivesTaps = true, interactable = true;
        int32_t layer = 0, front = 0, order = 0; // the layer of the one above
    };

    std::vector<PlacedGraphic>& found;
    const Camera* eye = nullptr; // of a canvas in the world

    void Visit(const Transform& transform, Outer outer);
    void Add(Graphic& graphic, const std::array<Vec2, 4>& corners, const Outer& outer);
    std::optional<std::array<Vec2, 4>> Corners(const RectTransform& rect, const Frame& frame) const;
};

std::optional<std::array<Vec2, 4>> Collector::Corners(const RectTransform& rect, const Frame& frame) const
{
    const Vec2 size = Ui::Solve(rect).size;
    const float left = -rect.pivot.x * size.x, bottom = -rect.pivot.y * size.y, right = left + size.x,
                top = bottom + size.y;
    const std::array<Vec3, 4> points{frame.At({left, bottom, 0}), frame.At({left, top, 0}), frame.At({right, top, 0}),
                                     frame.At({right, bottom, 0})};
    std::array<Vec2, 4> corners;
    for (size_t i = 0; i < 4; ++i) {
        const Vec3 point = eye ? eye->WorldToScreen(points[i]) : points[i];
        if (eye && point.z <= 0)
            return {}; // behind the camera
        corners[i] = {point.x, point.y};
    }
    return corners;
}

void Collector::Add(Graphic& graphic, const std::array<Vec2, 4>& corners, const Outer& outer)
{
    const auto* shade = Ui::ShadeOf(graphic);
    const Color color = graphic.color, by = shade ? shade->color : Color{1, 1, 1, outer.fade};
    const Vec2 size = Ui::Solve(*Ui::RectOf(*graphic.transform)).size, side = corners[3] - corners[0];
    PlacedGraphic placed;
    placed.graphic = &graphic;
    placed.corners = corners;
    placed.clip = outer.clip;
    placed.tint = {color.r * by.r, color.g * by.g, color.b * by.b, color.a * by.a * outer.alpha};
    placed.scale = size.x > 0 ? std::hypot(side.x, side.y) / size.x : Length(outer.frame.x);
    placed.receivesTaps = graphic.receivesTaps && outer.receivesTaps;
    placed.front = outer.front;
    placed.order = outer.order;
    placed.scrollArea = outer.scrollArea;
    placed.place = found.size();
    found.push_back(placed);
}

// What an object in a front layer holds lies in front with it, whatever layer it was made in.
void Collector::Visit(const Transform& transform, Outer outer)
{
    if (const int32_t layer = transform.object->layer; layer != outer.layer) {
        outer.layer = layer;
        outer.front = std::max(outer.front, FrontPlace(layer));
    }
    if (const RectTransform* rect = Ui::RectOf(transform)) {
        const Ui::Parts& parts = Ui::PartsOf(*rect);
        for (const Graphic* graphic : parts.graphics)
            if (const auto* shade = graphic ? Ui::ShadeOf(*graphic) : nullptr; shade && shade->isHidden)
                return;
        if (const Canvas* canvas = parts.canvas) {
            if (!canvas->IsEnabled())
                return;
            if (canvas->overrideSorting)
                outer.order = canvas->sortingOrder;
        }
        if (const CanvasGroup* group = parts.group; group && group->IsEnabled()) {
            outer.alpha *= group->alpha;
            outer.receivesTaps &= group->receivesTaps;
            outer.interactable &= group->interactable;
        }
        if (const Widget* widget = parts.widget; widget && Ui::IsFaded(*widget, outer.interactable))
            outer.fade *= widget->colors[3].a;
        if (const auto corners = Corners(*rect, outer.frame)) {
            for (Graphic* graphic : parts.graphics)
                if (graphic && graphic->IsEnabled())
                    Add(*graphic, *corners, outer);
            if (const ScrollArea* area = parts.scrollArea; area && area->IsEnabled()) {
                outer.clip = Intersection(outer.clip, BoundingRect(*corners));
                outer.scrollArea = area;
            }
        }
    }
    for (const Transform* child : transform.Children()) {
        if (!child->object->IsActive())
            continue;
        Outer inner = outer;
        inner.frame = outer.frame.Into(*child);
        Visit(*child, inner);
    }
}

static int32_t DepthInTree(const Transform& transform)
{
    return transform.Parent() ? 1 + DepthInTree(*transform.Parent()) : 0;
}

// Whether `a` comes before `b` in a depth-first walk of the world. Neither lies below the other.
static bool ComesFirst(const Transform& a, const Transform& b)
{
    if (a.Parent() == b.Parent())
        return a.Parent() ? a.SiblingIndex() < b.SiblingIndex() : RootIndex(*a.object) < RootIndex(*b.object);
    return DepthInTree(a) > DepthInTree(b) ? ComesFirst(*a.Parent(), b) : ComesFirst(a, *b.Parent());
}

// The canvases that lie in no other, in the order of the tree. The list holds until the next call.
static const std::vector<const Canvas*>& RootCanvases()
{
    static std::vector<const Canvas*> canvases;
    canvases.clear();
    for (const Canvas* canvas : Running<Canvas>())
        if (Ui::RootCanvas(*canvas->transform) == canvas)
            canvases.push_back(canvas);
    std::ranges::sort(canvases,
                      [](const Canvas* a, const Canvas* b) { return ComesFirst(*a->transform, *b->transform); });
    return canvases;
}

void Ui::Collect(std::vector<PlacedGraphic>& found)
{
    const LayoutPass pass;
    found.clear();
    ShadeWidgets();
    const Device& screen = Application::Machine();
    for (const Canvas* canvas : RootCanvases()) {
        const Transform& transform = *canvas->transform;
        const RectTransform& rect = *RectOf(transform);
        Collector::Outer outer;
        outer.clip = {0, 0, float(screen.width), float(screen.height)};
        outer.order = canvas->sortingOrder;
        outer.layer = -1;
        Collector collector{found};
        if (canvas->mode == Canvas::Mode::World) {
            collector.eye = CameraOf(canvas);
            if (!collector.eye)
                continue;
            outer.frame = {transform.Position(), transform.VectorToWorld({1, 0, 0}), transform.VectorToWorld({0, 1, 0}),
                           transform.VectorToWorld({0, 0, 1})};
        } else {
            const float scale = canvas->ScaleFactor();
            outer.frame = {{rect.pivot.x * screen.width, rect.pivot.y * screen.height, 0},
                           {scale, 0, 0},
                           {0, scale, 0},
                           {0, 0, scale}};
        }
        collector.Visit(transform, outer);
    }
    const auto isBelow = [](const PlacedGraphic& a, const PlacedGraphic& b) {
        return std::tie(a.front, a.order, a.place) < std::tie(b.front, b.order, b.place);
    };
    if (!std::is_sorted(found.begin(), found.end(), isBelow))
        std::sort(found.begin(), found.end(), isBelow);
}

void CollectGraphics(std::vector<DrawnGraphic>& drawn)
{
    static std::vector<PlacedGraphic> found;
    Ui::Collect(found);
    drawn.clear();
    for (const PlacedGraphic& each : found)
        if (each.tint.a > 0)
            drawn.push_back(each);
}
} // namespace internal
} // namespace engine
