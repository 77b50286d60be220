#pragma once
#include "engine/base/Event.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"

namespace engine {
// A font is only a name: the program's own faces draw every text.
struct Font : Asset {};

// A label. Unlike other graphics, it receives no taps by default.
//
// Text has the true widths of its letters, with and without a window, and a line is 1.25 * size high. Tags take no
// room. Lines break between words, as the script of the text has it, or inside a word that is too long.
// Centred lines are made about equally long. What is too long for the rectangle is drawn smaller.
struct Text : Graphic {
    enum class Align { Left, Center, Right };

    Text() { receivesTaps = false; }

    // May hold the tags <color=#rrggbb>, <color=gold>, <size=n> and <b>. Other tags are shown as they are written.
    std::string text;

    Ref<Font> font;
    float size = 28; // canvas units
    bool wrap = true;
    Align align = Align::Left;

    // Writes in the heavy italic face of headings and buttons, whatever `font` is.
    bool display = false;

    // Raised in a frame's layout phase, after OnLateFrame, when the label is new or its text, size or rectangle
    // has changed. A listener may change the label again, for at most four rounds in one frame.
    Event<> rebuilt;

    // The number of lines at the present width and at full size. An empty text has none.
    int32_t LineCount() const;

    // The width of the longest line when nothing is wrapped.
    float PreferredWidth() const;

    // The height of all lines at the given width.
    float PreferredHeight(float width) const;

    FIELDS_OF(Text, Graphic, text, font, size, wrap, align, display)

protected:
    void OnAttached() override;

private:
    friend struct internal::Ui;

    // What the label showed when it last raised `rebuilt`.
    struct Built {
        std::string text;
        float size = 0;
        Vec2 area;

        // False until the first `rebuilt`.
        bool once = false;
    };

    // Set for what a player typed. It stays in one line, and its tags are shown instead of obeyed.
    bool m_isTyped = false;

    // When a typed text is too long for the label, the part around this byte is shown.
    size_t m_caret = 0;

    mutable TextLayout m_layout;
    Built m_built;
};
NAMES(Text::Align, Left, Center, Right)
} // namespace engine
