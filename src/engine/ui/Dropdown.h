#pragma once
#include "engine/ui/Widget.h"

namespace engine {
// Lets the player choose from a list that opens on a tap. The value is an index into `options`, or -1 for none.
struct Dropdown : ValueWidget<int32_t> {
    // Fill this before calling Set, which clamps the value to the options that exist.
    std::vector<std::string> options;

    // Opens the list below the widget, or above it when it doesn't fit and there is more room there. Does nothing
    // without options or a canvas. A choice, a tap beside the list, or switching the widget off closes the list.
    void Open();
    void Close();

    void OnPointerClick(const PointerEvent& event) override;

    FIELDS_OF(Dropdown, Widget, value, options, label)

private:
    friend struct internal::Ui;

    bool IsSelected() const override { return m_list; }

    int32_t Limited(int32_t wanted) const override;
    void ShowValue() override;

    // Shows the chosen option. When null, the first Text below is taken, or one is made.
    Ref<Text> label;

    // Null while the list is closed.
    Ref<SceneObject> m_list;
};
} // namespace engine
