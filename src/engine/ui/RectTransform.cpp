#include "engine/ui/RectTransform.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/scene/SceneInternal.h"
#include "engine/system/Application.h"
#include "engine/ui/UiInternal.h"

namespace engine {
using internal::LayoutPass;
using internal::Ui;
REGISTER(RectTransform);

namespace internal {
uint64_t LayoutPass::current = 0;
static int32_t s_openPasses = 0;

LayoutPass::LayoutPass()
{
    if (s_openPasses++ == 0)
        ++current;
}

LayoutPass::~LayoutPass()
{
    --s_openPasses;
}

static Vec2 Times(Vec2 a, Vec2 b)
{
    return {a.x * b.x, a.y * b.y};
}

static Vec2 Larger(Vec2 a, Vec2 b)
{
    return {std::max(a.x, b.x), std::max(a.y, b.y)};
}

static Vec2 ScreenSize()
{
    return {std::max(1.0f, float(Application::Machine().width)), std::max(1.0f, float(Application::Machine().height))};
}

Ui::Parts& Ui::PartsBeside(Component& part)
{
    RectTransform* rect = RectOf(*part.transform);
    if (!rect)
        rect = part.object->Add<RectTransform>();
    return rect->m_parts;
}

const RectTransform* Ui::RectAbove(const Transform& transform)
{
    for (const Transform* above = transform.Parent(); above; above = above->Parent())
        if (const RectTransform* rect = RectOf(*above))
            return rect;
    return nullptr;
}

// Whether its place is given by a Layout: it is an active child of one.
static const RectTransform* LayoutAround(const RectTransform& rect)
{
    const Transform* parent = rect.transform->Parent();
    const RectTransform* outer = parent && rect.object->IsActive() ? Ui::RectOf(*parent) : nullptr;
    if (!outer)
        return nullptr;
    const Layout* layout = Ui::PartsOf(*outer).layout;
    return layout && layout->IsEnabled() ? outer : nullptr;
}

bool Ui::IsArranged(const RectTransform& rect)
{
    return LayoutAround(rect) != nullptr;
}

Vec2 Ui::TopLeft(const RectTransform& rect)
{
    const Vec2 size = Solve(rect).size;
    return {-rect.pivot.x * size.x, (1 - rect.pivot.y) * size.y};
}

const RectTransform::Solved& Ui::Solve(const RectTransform& rect)
{
    RectTransform::Solved& solved = rect.m_solved;
    if (solved.pass == LayoutPass::current)
        return solved;

    if (FillsScreen(rect)) {
        const double scale = PixelsPerUnit(*rect.m_parts.canvas);
        const Vec2 screen = ScreenSize();
        solved = {LayoutPass::current, {float(screen.x / scale), float(screen.y / scale)}, {}};
        return solved;
    }
    if (const RectTransform* outer = LayoutAround(rect)) {
        Arrange(*outer, Solve(*outer).size.x);
        const RectTransform::Slot& slot = rect.m_slot;
        if (slot.pass == LayoutPass::current) {
            const Vec2 pivot = {rect.pivot.x * slot.size.x, (rect.pivot.y - 1) * slot.size.y};
            solved = {LayoutPass::current, slot.size, TopLeft(*outer) + Vec2{slot.corner.x, -slot.corner.y} + pivot};
            return solved;
        }
    }
    const RectTransform* outer = RectAbove(*rect.transform);
    const Vec2 room = outer ? Solve(*outer).size : Vec2{}, middle = outer ? outer->pivot : Vec2{};
    const Vec2 span = Times(rect.anchorMax - rect.anchorMin, room);
    Vec2 size = Larger(span + rect.size, rect.least);
    const Layout* layout = rect.m_parts.layout;
    if (layout && layout->fit && layout->IsEnabled())
        size = Larger(size, Arrange(rect, size.x));
    solved = {LayoutPass::current, size,
              Times(rect.anchorMin - middle, room) + Times(span, rect.pivot) + rect.position};
    return solved;
}

// A canvas on the screen stands where its camera sees it fill the picture; without a camera its world are the pixels.
static Pose PoseOfScreen(const RectTransform& rect)
{
    const Canvas& canvas = *Ui::PartsOf(rect).canvas;
    const Vec2 screen = ScreenSize();
    const float scale = canvas.ScaleFactor();
    Pose pose;
    if (const Camera* camera = Ui::CameraOf(&canvas)) {
        const float distance = std::clamp(100.0f, camera->nearPlane * 1.01f,
                                          std::max(camera->nearPlane * 1.01f, camera->farPlane * 0.99f));
        const View view(*camera);
        const float height = 2 * (view.isFlat ? 1 : distance) / view.scale.y;
        const float unit = height / screen.y * scale;
        const Vec2 pivot = Times(rect.pivot - Vec2{0.5f, 0.5f}, screen) * (height / screen.y);
        const Transform& eye = *camera->transform;
        pose = {eye.Position() + eye.Forward() * distance + eye.Right() * pivot.x + eye.Up() * pivot.y,
                eye.Rotation(),
                {unit, unit, unit}};
    } else {
        pose = {{rect.pivot.x * screen.x, rect.pivot.y * screen.y, 0}, {}, {scale, scale, scale}};
    }
    if (const Transform* parent = rect.transform->Parent()) {
        const Vec3 outer = parent->WorldScale();
        pose.position = parent->PointToLocal(pose.position);
        pose.rotation = parent->Rotation().Inverse() * pose.rotation;
        if (outer.x != 0 && outer.y != 0 && outer.z != 0)
            pose.scale = {pose.scale.x / outer.x, pose.scale.y / outer.y, pose.scale.z / outer.z};
    }
    return pose;
}

Pose PlaceByRect(const RectTransform& rect, const Pose& own)
{
    const LayoutPass pass;
    if (Ui::FillsScreen(rect)) {
        static const RectTransform* placed = nullptr; // its camera may stand below it
        if (placed == &rect)
            return own;
        const RectTransform* before = std::exchange(placed, &rect);
        const Pose pose = PoseOfScreen(rect);
        placed = before;
        return pose;
    }
    const Vec2 place = Ui::Solve(rect).place;
    return {{place.x, place.y, own.position.z}, own.rotation, own.scale};
}

void MoveRect(RectTransform& rect, Vec3 localPosition)
{
    const LayoutPass pass;
    const RectTransform* outer = Ui::RectAbove(*rect.transform);
    const Vec2 room = outer ? Ui::Solve(*outer).size : Vec2{}, middle = outer ? outer->pivot : Vec2{};
    const Vec2 anchor = rect.anchorMin + Times(rect.anchorMax - rect.anchorMin, rect.pivot) - middle;
    rect.position = Vec2{localPosition.x, localPosition.y} - Times(anchor, room);
}
} // namespace internal

RectTransform* internal::Ui::RectOf(const Transform& transform)
{
    return RectTransform::On(transform);
}

RectTransform& internal::Ui::NeedRect(const Transform& transform)
{
    return *RectTransform::On(transform).operator->();
}

internal::Pose internal::Ui::PoseOf(const Transform& transform)
{
    return RectTransform::PoseOf(transform);
}

Ref<RectTransform> RectTransform::On(const Transform& transform)
{
    return transform.m_rect;
}

internal::Pose RectTransform::PoseOf(const Transform& transform)
{
    return transform.Local();
}

void RectTransform::OnAttached()
{
    if (RectTransform* first = transform->m_rect)
        m_parts = first->m_parts;
    transform->m_rect = this;
}

Vec2 RectTransform::LaidOutSize() const
{
    const LayoutPass pass;
    return Ui::Solve(*this).size;
}

// In a Layout, `size` is all of it whatever the anchors are.
static Vec2 BetweenAnchors(const RectTransform& rect)
{
    const RectTransform* outer = Ui::IsArranged(rect) ? nullptr : Ui::RectAbove(*rect.transform);
    return outer ? internal::Times(rect.anchorMax - rect.anchorMin, Ui::Solve(*outer).size) : Vec2{};
}

void RectTransform::SetWidth(float width)
{
    const LayoutPass pass;
    size.x = std::max(width, least.x) - BetweenAnchors(*this).x;
}

void RectTransform::SetHeight(float height)
{
    const LayoutPass pass;
    size.y = std::max(height, least.y) - BetweenAnchors(*this).y;
}

std::array<Vec3, 4> RectTransform::WorldCorners() const
{
    const LayoutPass pass;
    const Vec2 extent = Ui::Solve(*this).size;
    const float left = -pivot.x * extent.x, bottom = -pivot.y * extent.y, right = left + extent.x,
                top = bottom + extent.y;
    return {transform->PointToWorld({left, bottom, 0}), transform->PointToWorld({left, top, 0}),
            transform->PointToWorld({right, top, 0}), transform->PointToWorld({right, bottom, 0})};
}

Bounds RectTransform::WorldBounds() const
{
    const std::array<Vec3, 4> corners = WorldCorners();
    Vec3 low = corners[0], high = corners[0];
    for (const Vec3& corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y), std::min(low.z, corner.z)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y), std::max(high.z, corner.z)};
    }
    return {(low + high) * 0.5f, (high - low) * 0.5f};
}

std::optional<Vec2> RectTransform::FromScreen(Vec2 point, const Camera* camera) const
{
    const LayoutPass pass;
    if (const Canvas* root = Ui::RootCanvas(*transform); root && root->mode != Canvas::Mode::World)
        camera = Ui::CameraOf(root);
    Vec3 world{point.x, point.y, transform->Position().z};
    if (camera) {
        const Vec3 view = camera->ScreenToViewport({point.x, point.y, 0});
        const Vec3 from = camera->ViewportToWorld({view.x, view.y, 1}),
                   ray = camera->ViewportToWorld({view.x, view.y, 2}) - from;
        const Vec3 plane = transform->Forward();
        const float slope = Dot(ray, plane);
        if (std::abs(slope) < 1e-6f)
            return {}; // seen from the side
        const float distance = Dot(transform->Position() - from, plane) / slope;
        if (distance < -1)
            return {}; // behind the camera
        world = from + ray * distance;
    }
    const Vec3 local = transform->PointToLocal(world);
    if (!std::isfinite(local.x) || !std::isfinite(local.y))
        return {};
    return Vec2{local.x, local.y};
}
} // namespace engine
