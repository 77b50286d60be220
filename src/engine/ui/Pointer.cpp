#include "engine/ui/Pointer.h"

#include "engine/base/Reset.h"
#include "engine/base/Systems.h"
#include "engine/display/Display.h"
#include "engine/physics/Physics.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "engine/system/Input.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiInternal.h"

#include <array>
#include <limits>
#include <memory_resource>

namespace engine::internal {
static constexpr float DragBegins = 10;    // pixels from where the finger went down
static constexpr double DoubleClick = 0.4; // seconds between its two clicks, at most
static constexpr double Never = -std::numeric_limits<double>::infinity();

// What one finger does, and who hears of it.
struct Finger {
    int32_t id = 0;
    Vec2 start;
    Ref<SceneObject> tapped, dragged;
    bool isDragging = false;

    // It went down on what has only just come up or been uncovered there, so the tap was meant for something else.
    bool isMistaken = false;
};

// The last click. Its times are those of Clock::UnscaledTime, in which a slow frame counts as a short one.
struct Click {
    Vec2 place;
    double time = Never;

    // Whether it was the second of a double click.
    bool isSecond = false;

    // The InstanceId of what takes taps at the place, or 0. The busy indicator changes nothing here.
    int32_t there = 0;

    // Whether a widget heard of it, and not only the busy indicator.
    bool isTaken = false;

    // When something else came up there, or was uncovered.
    double changed = Never;
};

static std::vector<Finger> s_fingers;
static Click s_lastClick;

// Whether the screen has kept an older picture, so that the player doesn't see yet what lies there now.
static bool s_isPictureOld = false;

// The last tap that nothing has taken because of that.
static Click s_earlyTap;
static const bool s_resetsPointer = OnReset([] {
    s_fingers.clear();
    s_lastClick = s_earlyTap = {};
    s_isPictureOld = false;
});

// The topmost graphic that receives taps at the point and is accepted, or null.
template <class Accepts>
static Transform* TopmostAt(Vec2 point, Accepts accepts)
{
    static std::vector<PlacedGraphic> found;
    Ui::Collect(found);
    for (size_t i = found.size(); i-- > 0;)
        if (found[i].receivesTaps && found[i].Covers(point) && accepts(found[i].graphic->transform))
            return found[i].graphic->transform;
    return nullptr;
}

Transform* Ui::Hit(Vec2 point)
{
    return TopmostAt(point, [](Transform*) { return true; });
}

bool Ui::IsDoubleClick()
{
    return s_lastClick.isSecond;
}

bool Ui::IsHeld(const SceneObject& object)
{
    return std::any_of(s_fingers.begin(), s_fingers.end(),
                       [&](const Finger& finger) { return finger.dragged == &object; });
}

// Whether another object than the one that was tapped takes the drag. A list that has nothing to scroll leaves the tap
// alone.
static bool OthersDrag(const Finger& finger)
{
    if (!finger.isDragging || !finger.dragged || finger.dragged == finger.tapped)
        return false;
    const Ref<ScrollArea> area = finger.dragged->Get<ScrollArea>();
    return !area || Ui::CanScroll(*area);
}

bool Ui::IsPressed(const SceneObject& object)
{
    return std::any_of(s_fingers.begin(), s_fingers.end(), [&](const Finger& finger) {
        return finger.tapped == &object && !finger.isMistaken && !OthersDrag(finger);
    });
}

static bool IsLocked(const SceneObject& object)
{
    for (const Component* component : object.Components())
        if (!component->IsEnabled() && dynamic_cast<const Collider*>(component))
            return true;
    return false;
}

template <class Handler>
static SceneObject* Nearest(Transform* from)
{
    for (; from; from = from->Parent()) {
        if (IsLocked(*from->object))
            continue;
        for (Component* component : from->object->Components())
            if (component->IsRunning() && dynamic_cast<Handler*>(component))
                return from->object;
    }
    return nullptr;
}

// Every such component on the object hears it, those that still run when it is their turn.
template <class Handler>
static void Tell(SceneObject* object, void (Handler::*hook)(const PointerEvent&), const PointerEvent& event)
{
    if (!object)
        return;
    const std::vector<Component*>& components = object->Components();

    // The copy of any usual list fits on the stack.
    std::array<std::byte, 32 * sizeof(Ref<Component>)> room;
    std::pmr::monotonic_buffer_resource memory(room.data(), room.size());
    const std::pmr::vector<Ref<Component>> present(components.begin(), components.end(), &memory);
    for (const Ref<Component>& each : present) {
        Component* component = each; // one that destroys itself still has a name
        if (!component || !component->IsRunning())
            continue;
        try {
            if (auto* handler = dynamic_cast<Handler*>(component))
                (handler->*hook)(event);
        } catch (...) {
            LogException(fmt::format("{}, told of the pointer", ClassInfo::Of(*component).name));
        }
    }
}

// The busy indicator is transparent, and only keeps taps off what the player sees.
static bool IsBusyIndicator(Transform* hit)
{
    return hit && hit->object->Get<Graphic>()->color.a == 0 && !Nearest<TapHandler>(hit) && !Nearest<DragHandler>(hit);
}

// What takes taps at the point, or would if the busy indicator didn't keep them off.
static SceneObject* SeenAt(Vec2 point)
{
    return Nearest<TapHandler>(TopmostAt(point, [](Transform* hit) { return !IsBusyIndicator(hit); }));
}

static int32_t IdOf(const SceneObject* object)
{
    return object ? object->InstanceId() : 0;
}

static double SecondsSince(double time)
{
    return Clock::UnscaledTime() - time;
}

// Runs in every frame, so that `changed` tells when the player could first see what lies there now.
static void WatchLastClick()
{
    // Whoever has waited for longer looks before he clicks. Each look here costs time, also in a fight.
    constexpr double longestWait = 10; // seconds
    if (SecondsSince(s_lastClick.time) >= longestWait)
        return;
    Transform* hit = Ui::Hit(s_lastClick.place);
    if (IsBusyIndicator(hit))
        return;
    const int32_t there = IdOf(Nearest<TapHandler>(hit));
    if (there == s_lastClick.there)
        return;
    s_lastClick.changed = Clock::UnscaledTime();

    // Where the screen keeps its last picture, the player has yet to see the change.
    if (!s_isPictureOld)
        s_lastClick.there = there;
}

void Ui::ForgetLastClick()
{
    s_lastClick = {};
}

static bool IsAt(const Click& click, Vec2 place)
{
    constexpr float reach = 3 * DragBegins; // a finger comes down less exactly than a mouse
    return std::hypot(place.x - click.place.x, place.y - click.place.y) < reach;
}

// The list around the graphic that still rolls after a drag, or null.
static SceneObject* RollingList(Transform* hit)
{
    for (; hit; hit = hit->Parent()) {
        const Ref<ScrollArea> list = hit->object->Get<ScrollArea>();
        if (list && Ui::IsRolling(*list))
            return hit->object;
    }
    return nullptr;
}

static void GoDown(const Touch& touch, const PointerEvent& event)
{
    Transform* hit = s_isPictureOld ? nullptr : Ui::Hit(touch.position);
    Finger finger{touch.finger, touch.position, Nearest<TapHandler>(hit), Nearest<DragHandler>(hit)};

    // The finger can't have been meant for what happened to pass under it: it only stops the list.
    if (SceneObject* list = RollingList(hit)) {
        finger.tapped = nullptr;
        finger.dragged = list;
    }

    // Nobody sees and taps so fast.
    constexpr double slowDoubleClick = 1; // seconds
    const Ref<Button> button = finger.tapped ? finger.tapped->Get<Button>() : nullptr;
    const bool isFinal = button && button->isFinal;
    const double soon = isFinal ? slowDoubleClick : DoubleClick;
    WatchLastClick();
    finger.isMistaken = IsAt(s_lastClick, touch.position) && SecondsSince(s_lastClick.changed) < soon;

    // Whoever repeats a tap that came too early still means what he saw then.
    finger.isMistaken |= isFinal && IsAt(s_earlyTap, touch.position) && SecondsSince(s_earlyTap.time) < soon;
    if (s_isPictureOld)
        s_earlyTap = {touch.position, Clock::UnscaledTime()};

    std::erase_if(s_fingers, [&](const Finger& each) { return each.id == touch.finger; });
    Ui::LeaveTextField(finger.tapped);
    s_fingers.push_back(finger);
    Tell(finger.tapped.Get(), &TapHandler::OnPointerDown, event);
}

static SceneObject* TakerOfDrag(SceneObject& dragged, Vec2 way)
{
    const bool isUpOrDown = std::abs(way.y) > std::abs(way.x);
    const ScrollArea* list = isUpOrDown && dragged.Get<Slider>() ? Ui::ListAround(*dragged.transform) : nullptr;
    return list ? list->object : &dragged;
}

static void Move(Finger& finger, const PointerEvent& event)
{
    const Vec2 way = event.position - finger.start;
    const bool begins = !finger.isDragging && finger.dragged && std::hypot(way.x, way.y) >= DragBegins;
    finger.isDragging |= begins;
    if (begins)
        finger.dragged = TakerOfDrag(*finger.dragged, way);
    const Ref<SceneObject> dragged = finger.isDragging ? finger.dragged : nullptr;
    if (begins)
        Tell(dragged.Get(), &DragHandler::OnBeginDrag, event);
    Tell(dragged.Get(), &DragHandler::OnDrag, event);
}

static void GoUp(const Finger& finger, const PointerEvent& event, bool isCancelled)
{
    const bool isClick =
        !isCancelled && !OthersDrag(finger) && Nearest<TapHandler>(Ui::Hit(event.position)) == finger.tapped;
    Tell(finger.tapped.Get(), &TapHandler::OnPointerUp, event);
    if (isClick) {
        // The player may have begun to type with another finger.
        Ui::LeaveTextField(finger.tapped);
        if (!finger.isMistaken) {
            const bool isRepeated = IsAt(s_lastClick, event.position);
            const bool isSecond = isRepeated && SecondsSince(s_lastClick.time) < DoubleClick;

            // Whoever clicks on the busy indicator means what he sees there, and may soon try again. But if his last
            // click was there too, he is impatient: what he has pressed must not act twice.
            SceneObject* there = finger.tapped || isRepeated ? finger.tapped.Get() : SeenAt(event.position);
            s_lastClick = {event.position, Clock::UnscaledTime(), isSecond, IdOf(there), finger.tapped != nullptr};
            Tell(finger.tapped.Get(), &TapHandler::OnPointerClick, event);
        }
    }
    if (finger.isDragging)
        Tell(finger.dragged.Get(), &DragHandler::OnEndDrag, event);
}

static void DeliverTouch(const Touch& touch)
{
    PointerEvent event{touch.finger, 0, touch.position, touch.delta, touch.position};
    if (touch.phase == Touch::Phase::Began)
        return GoDown(touch, event);

    const auto find = [&] {
        return std::find_if(s_fingers.begin(), s_fingers.end(),
                            [&](const Finger& each) { return each.id == touch.finger; });
    };
    auto finger = find();
    if (finger == s_fingers.end())
        return;
    event.start = finger->start;
    if (touch.phase != Touch::Phase::Cancelled && (touch.delta.x != 0 || touch.delta.y != 0))
        Move(*finger, event);
    if (touch.phase != Touch::Phase::Ended && touch.phase != Touch::Phase::Cancelled)
        return;
    finger = find(); // a handler may have reset everything
    if (finger == s_fingers.end())
        return;
    const Finger last = *finger;
    s_fingers.erase(finger);
    GoUp(last, event, touch.phase == Touch::Phase::Cancelled);
}

} // namespace engine::internal

namespace engine {
using internal::Ui;

void DeliverPointer()
{
    // A handler may reset the input, so the touches are copied. The copy keeps its memory from frame to frame.
    static std::vector<Touch> touches;
    touches = Input::Touches();
    for (const Touch& touch : touches)
        internal::DeliverTouch(touch);
    Ui::TurnWheel();
    Ui::EditText();
}

bool HasClicked()
{
    return internal::s_lastClick.isTaken && internal::s_lastClick.time == Clock::UnscaledTime();
}

// Widgets show their values and lists their cells first, so that labels have their texts.
void LayOutInterface()
{
    Ui::ShowValues();
    Ui::ShowCells();
    Ui::RaiseRebuilt();
    internal::s_isPictureOld = Display::KeepsPicture();
    internal::WatchLastClick();
}

} // namespace engine
