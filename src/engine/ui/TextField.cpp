#include "engine/ui/TextField.h"

#include "engine/base/Reset.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "engine/system/SystemInternal.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/UiInternal.h"

#include <unicode/utf8.h>

namespace engine {
using internal::Ui;
REGISTER(TextField);

static Ref<TextField> s_selected; // the one that is typed into
static const bool s_resetsTextField = OnReset([] { s_selected = nullptr; });

static size_t PlaceOf(const std::string& text, int32_t character)
{
    int32_t at = 0;
    U8_FWD_N(text.data(), at, static_cast<int32_t>(text.size()), character);
    return at;
}

static int32_t CountCharacters(const std::string& text)
{
    return static_cast<int32_t>(
        std::count_if(text.begin(), text.end(), [](char byte) { return (byte & 0xC0) != 0x80; }));
}

static void Append(std::string& text, char32_t letter)
{
    char bytes[U8_MAX_LENGTH];
    int32_t length = 0;
    U8_APPEND_UNSAFE(bytes, length, letter);
    text.append(bytes, length);
}

void TextField::OnPointerClick(const PointerEvent&)
{
    // A double click is a usual way to mark a number, so its second click leaves the mark.
    if (!Ui::IsDoubleClick())
        m_isMarked = false;
    Select();
}

void TextField::Select()
{
    if (s_selected == this || !CanBeUsed())
        return;
    if (s_selected)
        s_selected->Deselect();
    s_selected = this;
    PutCaret(CountCharacters(value));
    selected.Raise();
}

void TextField::SelectAll()
{
    PutCaret(CountCharacters(value));
    m_isMarked = true;
}

void TextField::Deselect()
{
    s_selected = nullptr;
    deselected.Raise();
}

void TextField::Submit()
{
    Deselect();
    submitted.Raise(value);
}

bool TextField::IsSelected() const
{
    return s_selected == this;
}

void TextField::ShowValue()
{
    Text* shown = Ui::LabelOf(*this, label);
    if (!shown)
        return;
    std::string text = value;
    if (isPassword) {
        text.clear();
        for (int32_t left = CountCharacters(value); left > 0; --left)
            text += "•";
    }
    const size_t caret = IsSelected() ? PlaceOf(text, m_caret) : 0;
    if (IsSelected())
        text.insert(caret, "|");
    Ui::ShowTyped(*shown, text, caret);
}

void TextField::Type(const internal::Stroke& stroke)
{
    const std::string& typed = stroke.text;
    std::string text = m_isMarked ? "" : value;
    int32_t caret = std::min(m_caret, CountCharacters(text)); // code may have put a shorter one there

    // What an input method has composed so far gives way to its next text.
    const int32_t begin = std::max(caret - m_unfinishedCount, 0);
    size_t place = PlaceOf(text, begin);
    text.erase(place, PlaceOf(text, caret) - place);
    caret = begin;
    for (int32_t at = 0; at < static_cast<int32_t>(typed.size());) {
        UChar32 letter;
        U8_NEXT(typed.data(), at, static_cast<int32_t>(typed.size()), letter);
        if (letter < ' ' || letter == 0x7F)
            continue;
        const char32_t allowed = validate ? validate(text, caret, letter) : letter;
        if (allowed == 0 || !U_IS_UNICODE_CHAR(allowed))
            continue;
        std::string bytes;
        Append(bytes, allowed);
        text.insert(place, bytes);
        place += bytes.size();
        ++caret;
    }

    // A marked text stays if nothing was allowed to take its place.
    if (m_isMarked && text.empty())
        return;
    m_isMarked = false;
    m_unfinishedCount = stroke.isUnfinished ? caret - begin : 0;
    m_caret = caret;
    Change(std::move(text));
}

// A handler may have put another text in its place: typing goes on at its end.
void TextField::Change(std::string text)
{
    Set(text);
    if (value != text)
        PutCaret(CountCharacters(value));
}

void TextField::Edit(Key key)
{
    const int32_t count = CountCharacters(value);
    const int32_t caret = std::min(m_caret, count);
    switch (key) {
    case Key::LeftArrow: return PutCaret(m_isMarked ? 0 : caret - 1);
    case Key::RightArrow: return PutCaret(m_isMarked ? count : caret + 1);
    case Key::Home: return PutCaret(0);
    case Key::End: return PutCaret(count);
    case Key::Backspace: return m_isMarked ? Remove(0, count) : Remove(caret - 1, caret);
    case Key::Delete: return m_isMarked ? Remove(0, count) : Remove(caret, caret + 1);
    default: return;
    }
}

void TextField::PutCaret(int32_t character)
{
    m_isMarked = false;
    m_unfinishedCount = 0;
    m_caret = std::clamp(character, 0, CountCharacters(value));
}

void TextField::Remove(int32_t begin, int32_t end)
{
    std::string text = value;
    const size_t from = PlaceOf(text, begin);
    text.erase(from, PlaceOf(text, end) - from);
    PutCaret(begin);
    Change(std::move(text));
}

void TextField::Take(const internal::Stroke& stroke)
{
    if (stroke.key == Key::Return || stroke.key == Key::KeypadEnter)
        return Submit();
    if (stroke.isComposed && !composes)
        return;
    try {
        if (stroke.withControl && stroke.key == Key('v')) {
            m_unfinishedCount = 0; // The shortcut ends a composition, which stays before what is pasted.
            Type({.text = Application::Clipboard()});
        } else if (stroke.key == Key::None) {
            Type(stroke);
        } else {
            Edit(stroke.key);
        }
    } catch (...) {
        LogException("a text field's validate");
    }
}

namespace internal {
// A stroke may move the focus: those after it go to the field that has it then. A handler may also reset the input, so
// the strokes are taken out of it.
void Ui::EditText()
{
    for (const Stroke& stroke : std::exchange(TypedNow().strokes, {}))
        if (const Ref<TextField> field = s_selected; field && field->CanBeUsed())
            field->Take(stroke);
    if (s_selected && !s_selected->CanBeUsed())
        s_selected->Deselect();
}

void Ui::LeaveTextField(const SceneObject* tapped)
{
    if (!s_selected || s_selected->object == tapped)
        return;

    // A slow frame brings the tap together with what was typed before it.
    EditText();
    if (s_selected)
        s_selected->Submit();
}

bool Ui::IsMarked(const Text& label)
{
    return s_selected && s_selected->m_isMarked && s_selected->label == &label;
}

std::optional<Rect> Ui::TypingArea()
{
    if (!s_selected || !s_selected->IsRunning())
        return {};
    return AreaOf(*RectOf(*s_selected->transform));
}

std::optional<Rect> TypingArea()
{
    return Ui::TypingArea();
}
} // namespace internal
} // namespace engine
