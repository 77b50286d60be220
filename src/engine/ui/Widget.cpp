#include "engine/ui/Widget.h"

#include "engine/base/Log.h"
#include "engine/base/Reset.h"
#include "engine/scene/RunningList.h"
#include "engine/scene/SceneInternal.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "engine/ui/Dismissible.h"
#include "engine/ui/UiInternal.h"

namespace engine {
using internal::Ui;
REGISTER(Widget);
REGISTER(Button);
REGISTER(ToggleGroup);
REGISTER(Toggle);
REGISTER(Slider);
REGISTER(Dismissible);

// All toggles, switched off or not: a group on a hidden page works like any other.
static std::vector<Ref<Toggle>> s_toggles;
static const bool s_resetsWidget = OnReset([] { s_toggles.clear(); });

namespace internal {
RUNNING_LIST(Widget);

bool Ui::IsUsable(const Component& part)
{
    if (!part.IsRunning())
        return false;
    for (const Transform* above = part.transform; above; above = above->Parent()) {
        const RectTransform* rect = RectOf(*above);
        const CanvasGroup* group = rect ? PartsOf(*rect).group.Get() : nullptr;
        if (group && group->IsEnabled() && !group->interactable)
            return false;
    }
    return true;
}

bool Ui::IsFaded(const Widget& widget, bool groupsAllow)
{
    return widget.IsEnabled() && !(widget.interactable && groupsAllow);
}

void Ui::ShadeWidgets()
{
    for (const Widget* widget : Running<Widget>()) {
        if (!widget->face)
            continue;
        const size_t state = !widget->CanBeUsed() ? 3 : IsPressed(*widget->object) ? 2 : widget->IsSelected() ? 1 : 0;
        Shade(widget->face, widget->colors[state]);
    }
    for (const Toggle* toggle : s_toggles)
        if (toggle && !toggle->Current())
            Shade(toggle->mark, {1, 1, 1, 0}, true);
}

// Also what changed without `Set`: limits, options, another fill.
void Ui::ShowValues()
{
    const Running<Widget> widgets;
    for (size_t i = 0; i < widgets.size(); ++i)
        widgets[i]->ShowValue();
}

// The label in which a widget shows its value: the one that it was given, else the first below it.
Text* Ui::LabelOf(const Widget& widget, Ref<Text>& label)
{
    if (label || !widget.IsRunning())
        return label;
    label = widget.object->FindBelow<Text>(Which::All);
    if (label)
        return label;
    label = SceneObject::Create("Text", widget.transform)->Add<Text>();
    RectTransform& rect = *RectOf(*label->transform);
    rect.anchorMin = {0, 0};
    rect.anchorMax = {1, 1};
    rect.size = {-24, 0};
    return label;
}
} // namespace internal

void Widget::OnAttached()
{
    Ui::PartsBeside(*this).widget = this;
}

bool Widget::CanBeUsed() const
{
    return interactable && Ui::IsUsable(*this);
}

void Button::IgnoreTaps()
{
    m_tapsCountFrom = Clock::RealTime() + 0.5;
}

void Button::OnPointerDown(const PointerEvent&)
{
    m_pressedAt = Clock::RealTime();
}

void Button::OnPointerClick(const PointerEvent&)
{
    if (CanBeUsed() && m_pressedAt >= m_tapsCountFrom)
        Press();
}

void Button::Press()
{
    if (!CanBeUsed())
        return;
    internal::CallBound(*this);
    clicked.Raise();
}

template <class T>
void ValueWidget<T>::Set(T wanted)
{
    wanted = Limited(std::move(wanted));
    if (wanted == value)
        return;
    if (m_chain >= 8)
        return Log::Error("{}: its handlers go on changing its value", object->name);
    if (!BeforeChange(wanted, false) || wanted == value)
        return; // the latter by a handler of another one
    value = wanted;
    ShowValue();
    ++m_chain;
    internal::CallBound(*this, Value(wanted));
    changed.Raise(wanted);
    --m_chain;
}

template <class T>
void ValueWidget<T>::SetQuietly(T wanted)
{
    wanted = Limited(std::move(wanted));
    if (wanted == value)
        return;
    BeforeChange(wanted, true);
    value = std::move(wanted);
    ShowValue();
}
template struct ValueWidget<bool>;
template struct ValueWidget<int32_t>;
template struct ValueWidget<float>;
template struct ValueWidget<std::string>;

void ToggleGroup::OnAttached()
{
    Ui::PartsBeside(*this);
}

std::vector<Ref<Toggle>> ToggleGroup::Members() const
{
    std::vector<Ref<Toggle>> members;
    std::erase_if(s_toggles, [](const Ref<Toggle>& toggle) { return !toggle; });
    for (const Ref<Toggle>& toggle : s_toggles)
        if (toggle->group == this)
            members.push_back(toggle);
    return members;
}

void Toggle::OnAttached()
{
    Widget::OnAttached();
    if (s_toggles.size() == s_toggles.capacity())
        std::erase_if(s_toggles, [](const Ref<Toggle>& toggle) { return !toggle; });
    s_toggles.push_back(this);
}

void Toggle::OnPointerClick(const PointerEvent&)
{
    if (CanBeUsed() && !(value && group && !group->allowNone))
        Set(!value);
}

bool Toggle::BeforeChange(const bool& on, bool quietly)
{
    if (!on || !group)
        return true;
    const std::vector<Ref<Toggle>> members =
        group->Members(); // a handler may switch one of them on again: then it stays on
    for (const Ref<Toggle>& other : members) {
        if (!other || other == this)
            continue;
        if (quietly)
            other->SetQuietly(false);
        else
            other->Set(false);
    }
    return std::ranges::none_of(members,
                                [&](const Ref<Toggle>& other) { return other && other != this && other->value; });
}

float Slider::Limited(float wanted) const
{
    if (wholeNumbers)
        wanted = std::round(wanted);
    return wanted > minimum ? std::min(wanted, std::max(minimum, maximum)) : minimum;
}

void Slider::ShowValue()
{
    value = Limited(value);
    const float part = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    if (label)
        label->text = minimum == 0 && maximum == 1 ? fmt::format("{:.0f} %", part * 100)
                                                   : fmt::format("{:.{}f}", value, wholeNumbers ? 0 : 1);
    if (!fill)
        return;
    if (const Ref<Image> image = fill->object->Get<Image>(); image && image->isFilled) {
        image->fillAmount = part;
        return;
    }
    fill->anchorMin.x = fill->position.x = fill->size.x = 0;
    fill->anchorMax.x = part;
}

// In a list, the finger may be about to scroll.
void Slider::OnPointerDown(const PointerEvent& event)
{
    if (!Ui::ListAround(*transform))
        Follow(event);
}

void Slider::OnPointerClick(const PointerEvent& event)
{
    Follow(event);
}

void Slider::OnDrag(const PointerEvent& event)
{
    Follow(event);
}

// Along the track that the fill fills.
void Slider::Follow(const PointerEvent& event)
{
    if (!CanBeUsed())
        return;
    const RectTransform* track = fill ? Ui::RectAbove(*fill->transform) : nullptr;
    if (!track)
        track = &Ui::NeedRect(*transform);
    const std::optional<Vec2> point = track->FromScreen(event.position, Ui::CameraOf(Ui::RootCanvas(*transform)));
    const float width = track->LaidOutSize().x;
    if (point && width > 0)
        Set(minimum + (point->x / width + track->pivot.x) * (maximum - minimum));
}

// --- Nothing calls these yet ---

void ToggleGroup::AllOff()
{
    for (const Ref<Toggle>& toggle : Members())
        if (toggle)
            toggle->Set(false);
}
} // namespace engine
