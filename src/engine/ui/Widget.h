#pragma once
#include "engine/base/Event.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace engine {
// The base of the controls that a player operates. To be hit, a widget needs a graphic on its object or below.
struct Widget : Component, TapHandler {
    // When false, the widget looks disabled and ignores the player. Code can still set its value.
    bool interactable = true;

    // The tints of `face` in the states normal, selected, pressed and disabled.
    std::array<Color, 4> colors{Color{}, Color{}, Color{0.8f, 0.8f, 0.8f, 1}, Color{0.8f, 0.8f, 0.8f, 0.5f}};

    // The graphic that shows the state. It is tinted when drawn; its own `color` stays as it is.
    Ref<Graphic> face;

    // Whether the widget is running and interactable, and no CanvasGroup around it forbids its use.
    bool CanBeUsed() const;

    FIELDS_OF(Widget, Component, interactable, colors, face)

protected:
    friend struct internal::Ui;

    void OnAttached() override;

    virtual bool IsSelected() const { return false; }

    // Brings the widget's label or fill up to date. Runs after each change of value and once in every frame.
    virtual void ShowValue() {}
};

// A widget that holds a value.
template <class T>
struct ValueWidget : Widget {
    // Raised for every real change, whether the player or code made it, after the methods bound to the widget.
    Event<T> changed;

    // This isn't called Get, because a Ref to the widget has a Get of its own.
    const T& Current() const { return value; }

    // Brings the value within the widget's limits, and raises `changed` if it then differs from the current one.
    // A listener may call Set again; a chain of more than 8 such changes is cut and logged.
    virtual void Set(T value);

    // Like Set, but raises no event and calls no bound method.
    void SetQuietly(T value);

protected:
    T value{};

private:
    // The nearest value that the widget allows.
    virtual T Limited(T wanted) const { return wanted; }

    // Runs before the value changes. Returning false makes Set keep the old value.
    virtual bool BeforeChange(const T&, bool /*quietly*/) { return true; }

    // The number of calls of Set that are running inside each other.
    int32_t m_chain = 0;
};
extern template struct ValueWidget<bool>;
extern template struct ValueWidget<int32_t>;
extern template struct ValueWidget<float>;
extern template struct ValueWidget<std::string>;
} // namespace engine
