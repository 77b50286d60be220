#include "engine/ui/ScrollArea.h"

#include "engine/base/Systems.h"
#include "engine/scene/RunningList.h"
#include "engine/system/Clock.h"
#include "engine/system/SystemInternal.h"
#include "engine/ui/UiInternal.h"

namespace engine {
using internal::LayoutPass;
using internal::Ui;
REGISTER(ScrollArea);

void ScrollArea::OnAttached()
{
    Ui::PartsBeside(*this).scrollArea = this;
}

// The content moves in the rectangle around it: that of the area, or a smaller one in between.
static const RectTransform* ViewOf(const RectTransform* content)
{
    return content ? Ui::RectAbove(*content->transform) : nullptr;
}

Vec2 ScrollArea::Offset() const
{
    const LayoutPass pass;
    const RectTransform* view = ViewOf(content);
    if (!view)
        return {};
    const Vec2 corner = Ui::Solve(*content).place + Ui::TopLeft(*content) - Ui::TopLeft(*view);
    return {-corner.x, corner.y};
}

Vec2 ScrollArea::Range() const
{
    const LayoutPass pass;
    const RectTransform* view = ViewOf(content);
    if (!view)
        return {};
    const Vec2 spare = Ui::Solve(*content).size - Ui::Solve(*view).size;
    return {std::max(0.0f, spare.x), std::max(0.0f, spare.y)};
}

void ScrollArea::SetOffset(Vec2 wanted)
{
    if (!content)
        return;
    const Vec2 now = Offset(), range = Range();
    const Vec2 step{horizontal ? std::clamp(wanted.x, 0.0f, range.x) - now.x : 0,
                    vertical ? std::clamp(wanted.y, 0.0f, range.y) - now.y : 0};
    if (std::abs(step.x) < 1e-3f && std::abs(step.y) < 1e-3f)
        return;
    content->position = content->position + Vec2{-step.x, step.y};
    OnMoved();
    scrolled.Raise(Position());
}

Vec2 ScrollArea::Position() const
{
    const Vec2 offset = Offset(), range = Range();
    return {range.x > 0 ? std::clamp(offset.x / range.x, 0.0f, 1.0f) : 0,
            range.y > 0 ? std::clamp(offset.y / range.y, 0.0f, 1.0f) : 0};
}

void ScrollArea::SetPosition(Vec2 position)
{
    const Vec2 range = Range();
    m_speed = {};
    SetOffset({position.x * range.x, position.y * range.y});
}

void ScrollArea::OnDrag(const PointerEvent& event)
{
    const Vec2 way = event.delta / Ui::PixelsPerUnit(Ui::NeedRect(*transform));
    const Vec2 step{horizontal ? -way.x : 0, vertical ? way.y : 0};
    m_moved = m_moved + step;
    SetOffset(Offset() + step);
    Ui::ForgetLastClick();
}

void ScrollArea::OnDisabled()
{
    m_speed = {};
}

// After a drag the content runs out, until a finger stops it. One that rested before it went up leaves it where it is.
void ScrollArea::Roll(float dt)
{
    const bool wasHeld = std::exchange(m_isHeld, Ui::IsHeld(*object));
    if (m_isHeld && !wasHeld)
        m_speed = m_moved = {};
    if (dt <= 0)
        return;
    if (m_isHeld) {
        const float share = std::min(1.0f, 10 * dt);
        m_speed = m_speed * (1 - share) + m_moved * (share / dt);
        m_moved = {};
        return;
    }
    if (std::abs(m_speed.x) < 10 && std::abs(m_speed.y) < 10)
        return;
    const Vec2 before = Offset();
    SetOffset(before + m_speed * dt);
    m_speed = Offset() == before ? Vec2{} : m_speed * Pow(0.135f, dt);
}

namespace internal {
RUNNING_LIST(ScrollArea);
static constexpr float Notch = 100; // units that the wheel moves

void Ui::Roll(ScrollArea& area)
{
    area.Roll(Clock::UnscaledDelta());
}

static bool IsBelow(const Transform* transform, const Transform* above)
{
    while (transform && transform != above)
        transform = transform->Parent();
    return transform;
}

bool Ui::CanScroll(const ScrollArea& area)
{
    const Vec2 range = area.Range();
    return (area.vertical && range.y > 0) || (area.horizontal && range.x > 0);
}

ScrollArea* Ui::ListAround(const Transform& widget)
{
    ScrollArea* area = widget.object->FindAbove<ScrollArea>();
    return area && area->IsRunning() && area->vertical && area->Range().y > 0 ? area : nullptr;
}

bool Ui::IsRolling(const ScrollArea& area)
{
    constexpr float slow = 200; // units a second, at which one can aim
    return std::hypot(area.m_speed.x, area.m_speed.y) > slow;
}

// What the pointer hits lies in the area, or the area in that: between its cells only what is behind it is hit.
void Ui::TurnWheel()
{
    const Vec2 wheel = TypedNow().wheel, pointer = TypedNow().pointer;
    if (wheel.x == 0 && wheel.y == 0)
        return;
    const Transform* hit = Hit(pointer);
    ScrollArea* turned = nullptr;
    for (ScrollArea* area : Running<ScrollArea>()) {
        if (!RectOf(*area->transform))
            continue;
        const Rect place = AreaOf(*RectOf(*area->transform));
        const bool isOver = pointer.x >= place.x && pointer.y >= place.y && pointer.x <= place.x + place.width &&
                            pointer.y <= place.y + place.height;
        if (!isOver || !CanScroll(*area) || !hit || !(IsBelow(hit, area->transform) || IsBelow(area->transform, hit)))
            continue;
        if (!turned || IsBelow(area->transform, turned->transform))
            turned = area; // the innermost
    }
    if (!turned)
        return;
    const bool isSideways = turned->horizontal && !turned->vertical;
    turned->m_speed = {};
    turned->SetOffset(turned->Offset() +
                      (isSideways ? Vec2{(wheel.x - wheel.y) * Notch, 0} : Vec2{wheel.x * Notch, -wheel.y * Notch}));
    ForgetLastClick();
}
} // namespace internal

void RollScrollAreas()
{
    const internal::Running<ScrollArea> areas;
    for (size_t i = 0; i < areas.size(); ++i)
        Ui::Roll(*areas[i]);
}
} // namespace engine
