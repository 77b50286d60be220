#pragma once
#include "engine/ui/Widget.h"

namespace engine {
// A number that the player sets by tapping or dragging along a horizontal track. Where it lies in a list, a drag up or
// down scrolls the list and leaves the number alone.
struct Slider : ValueWidget<float>, DragHandler {
    // The value is clamped to these limits. After they change, it follows within a frame, without raising `changed`.
    float minimum = 0;
    float maximum = 1;

    // Rounds the value to the nearest whole number.
    bool wholeNumbers = false;

    // Shows the value by its width, or by `fillAmount` if it has a filled Image. The rectangle around it is the track.
    // Without a fill, the slider's own rectangle is the track.
    Ref<RectTransform> fill;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

    FIELDS_OF(Slider, Widget, value, minimum, maximum, wholeNumbers, fill, label)

private:
    friend struct internal::Ui;

    float Limited(float wanted) const override;
    void ShowValue() override;
    void Follow(const PointerEvent& event);

    // Shows the value, as a percentage when the limits are 0 and 1. May be null.
    Ref<Text> label;
};
} // namespace engine
