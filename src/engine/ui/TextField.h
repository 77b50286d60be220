#pragma once
#include "engine/ui/Widget.h"

#include <functional>

namespace engine {
namespace internal {
struct Stroke;
}

// One line of UTF-8 text that the player edits. Each edit raises `changed`. One field at most has the focus.
//
// What an input method composes, as Korean and Japanese need, stands in the field from the first key on. So it counts
// even if the player taps a button before the last syllable is finished.
struct TextField : ValueWidget<std::string> {
    // Shows a dot for each character.
    bool isPassword = false;

    // Whether the field takes text from an input method. Otherwise, only what the keys themselves write counts.
    bool composes = true;

    // Checks each character that is typed or pasted, and returns the character to insert, or 0 to drop it.
    // `position` counts characters, not bytes. Set is not checked.
    std::function<char32_t(const std::string& text, int32_t position, char32_t typed)> validate;

    // Raised after `deselected` when the player presses Return or taps somewhere else.
    Event<std::string> submitted;

    // Raised when the field gains the focus.
    Event<> selected;

    // Raised when the field loses the focus, also because it can no longer be used.
    Event<> deselected;

    // Takes the focus and puts the caret at the end. Does nothing unless CanBeUsed.
    void Select();

    // Marks the whole text of the field that has the focus. What is typed or pasted next takes its place, and Backspace
    // or Delete clears it. An arrow key, Home, End or another tap puts the caret into it instead.
    void SelectAll();

    void OnPointerClick(const PointerEvent& event) override;

    FIELDS_OF(TextField, Widget, value, isPassword, composes, label)

protected:
    bool IsSelected() const override;

private:
    friend struct internal::Ui;

    void ShowValue() override;
    void Deselect();
    void Submit();

    void Type(const internal::Stroke& stroke);
    void Change(std::string text);
    void Edit(Key key);
    void PutCaret(int32_t character);
    void Remove(int32_t begin, int32_t end);
    void Take(const internal::Stroke& stroke);

    // Shows the text and the caret. When null, the first Text below is taken, or one is made.
    Ref<Text> label;
    int32_t m_caret = 0; // characters

    // How many characters before the caret an input method may still change.
    int32_t m_unfinishedCount = 0;

    bool m_isMarked = false;
};
} // namespace engine
