#pragma once
#include "engine/base/Event.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace engine {
struct Widget : Component, TapHandler {
    bool interactable = true;
    std::array<Color, 4> colors{Color{}, Color{}, Color{0.8f, 0.8f, 0.8f, 1}, Color{0.8f, 0.8f, 0.8f, 0.5f}};
    Ref<Graphic> face;      // its own colour is multiplied by one of these: normal, selected, pressed, disabled
    bool CanBeUsed() const; // running, interactable, and so are the groups above

    FIELDS_OF(Widget, Component, interactable, colors, face)

protected:
    friend struct internal::Ui;
    void OnAttached() override;

    virtual bool IsSelected() const { return false; }

    virtual void ShowValue() {} // on the screen: its fill, its label
};

struct Button : Widget {
    Event<> clicked;
    virtual void Press(); // what a tap does
    void OnPointerClick(const PointerEvent& event) override;

    FIELDS_OF(Button, Widget)
};

// A widget with a value. Another value raises `changed`, the same one does nothing.
template <class T>
struct ValueWidget : Widget {
    Event<T> changed;

    const T& Current() const { return value; } // not Get: that is what a Ref to the widget answers

    virtual void Set(T value);
    void SetQuietly(T value);

protected:
    T value{};

private:
    virtual T Limited(T wanted) const { return wanted; }

    virtual bool BeforeChange(const T&, bool /*quietly*/) { return true; } // false: it stays as it is

    int32_t m_chain = 0; // of changes that were made by its own handlers
};
extern template struct ValueWidget<bool>;
extern template struct ValueWidget<int32_t>;
extern template struct ValueWidget<float>;
extern template struct ValueWidget<std::string>;

struct ToggleGroup : Component {
    bool allowNone = false; // a tap may switch the last one off
    void AllOff();
    std::vector<Ref<Toggle>> Members() const;

    FIELDS_OF(ToggleGroup, Component, allowNone)

private:
    void OnAttached() override;
};

struct Toggle : ValueWidget<bool> {
    Ref<ToggleGroup> group;
    Ref<Graphic> mark; // seen while it is on
    void OnPointerClick(const PointerEvent& event) override;

    FIELDS_OF(Toggle, Widget, value, group, mark)

private:
    friend struct internal::Ui;
    void OnAttached() override;

    bool IsSelected() const override { return value; }

    bool BeforeChange(const bool& on, bool quietly) override;
};

struct Slider : ValueWidget<float>, DragHandler { // a value is kept within the limits
    float minimum = 0, maximum = 1;
    bool wholeNumbers = false;
    Ref<RectTransform> fill;
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

    FIELDS_OF(Slider, Widget, value, minimum, maximum, wholeNumbers, fill, label)

private:
    friend struct internal::Ui;
    float Limited(float wanted) const override;
    void ShowValue() override;
    void Follow(const PointerEvent& event);
    Ref<Text> label;
};

struct Dropdown : ValueWidget<int32_t> { // the value is a position, -1 none
    std::vector<std::string> options;
    void Open();
    void Close();
    void OnPointerClick(const PointerEvent& event) override;

    FIELDS_OF(Dropdown, Widget, value, options, label)

private:
    friend struct internal::Ui;

    bool IsSelected() const override { return m_list; }

    int32_t Limited(int32_t wanted) const override;
    void ShowValue() override;
    Ref<Text> label;
    Ref<SceneObject> m_list; // while it is open
};

struct TextField : ValueWidget<std::string> {
    bool isPassword = false, composes = true; // composes: through the input method
    std::function<char32_t(const std::string& text, int32_t position, char32_t typed)> validate; // 0 drops it
    Event<std::string> submitted; // Return, or another place was tapped
    Event<> selected, deselected;
    void Select();
    void OnPointerClick(const PointerEvent& event) override;

    FIELDS_OF(TextField, Widget, value, isPassword, composes, label)

private:
    friend struct internal::Ui;
    bool IsSelected() const override;
    void ShowValue() override;
    void Deselect();
    void Submit();
    void Type(std::string_view typed);
    void Change(std::string text);
    void Edit(Key key);
    Ref<Text> label;
    int32_t m_caret = 0; // in characters
};
} // namespace engine
