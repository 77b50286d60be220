#pragma once
#include "engine/ui/Widget.h"

namespace engine {
// Makes radio buttons of the toggles that name it as their `group`: at most one of them is on.
struct ToggleGroup : Component {
    // Lets a tap switch off the toggle that is on. Code may always do so.
    bool allowNone = false;

    // Each toggle that was on raises `changed`. Nothing calls this yet.
    void AllOff();

    // The toggles in order of creation, those on inactive objects included.
    std::vector<Ref<Toggle>> Members() const;

    FIELDS_OF(ToggleGroup, Component, allowNone)

private:
    void OnAttached() override;
};

// A check box, or in a group a radio button or tab.
//
// Switching a toggle on first switches off the others of its group, each with its own `changed`. If a listener
// switches one of those on again, this toggle stays off.
struct Toggle : ValueWidget<bool> {
    Ref<ToggleGroup> group;

    // This graphic and everything below it is drawn only while the toggle is on.
    Ref<Graphic> mark;

    void OnPointerClick(const PointerEvent& event) override;

    FIELDS_OF(Toggle, Widget, value, group, mark)

private:
    friend struct internal::Ui;

    void OnAttached() override;

    bool IsSelected() const override { return value; }

    bool BeforeChange(const bool& on, bool quietly) override;
};
} // namespace engine
