#pragma once
#include "engine/base/Event.h"
#include "engine/ui/Graphic.h"

namespace engine {
// A font is only a name: text measures the same in every font.
struct Font : Asset {};

// A label. Unlike other graphics, it receives no taps by default.
//
// Text measures the same with and without a window. A character is 0.6 * size wide, a wide character twice that, and
// a line is 1.25 * size high. Tags take no room. Lines break at spaces, or inside a word that is too long.
struct Text : Graphic {
    enum class Align { Left, Center, Right };

    Text() { receivesTaps = false; }

    // May hold the tags <color=#rrggbb>, <color=gold>, <size=n> and <b>. Other tags are shown as they are written.
    std::string text;

    // Shown small and grey above the text. Without a caption, the text is centred vertically.
    std::string caption;

    Ref<Font> font;
    float size = 28; // canvas units
    bool wrap = true;
    Align align = Align::Left;

    // Writes in the heavy italic face of headings and buttons, whatever `font` is.
    bool display = false;

    // Raised in a frame's layout phase, after OnLateFrame, when the label is new or its text, caption, size or
    // rectangle has changed. A listener may change the label again, for at most four rounds in one frame.
    Event<> rebuilt;

    // The number of lines at the present width, without the caption. An empty text has none.
    int32_t LineCount() const;

    // The width of the longest line when nothing is wrapped.
    float PreferredWidth() const;

    // The height of the caption and all lines at the given width.
    float PreferredHeight(float width) const;

    FIELDS_OF(Text, Graphic, text, caption, font, size, wrap, align, display)

protected:
    void OnAttached() override;

private:
    friend struct internal::Ui;

    // A cached measurement.
    struct Measure {
        // What was measured.
        std::string text;
        float size = -1;
        float width = 0;
        bool plain = false;

        // The result.
        int32_t lines = 0;
        float widest = 0;
        float height = 0;
    };

    // What the label showed when it last raised `rebuilt`.
    struct Built {
        std::string text;
        std::string caption;
        float size = 0;
        Vec2 area;

        // False until the first `rebuilt`.
        bool once = false;
    };

    const Measure& Measured(float width) const;

    // Set for what a player typed, in which tags are shown instead of obeyed.
    bool m_plain = false;

    // When a typed text is too long for the label, the part around this character is shown.
    size_t m_caret = 0;

    // The last unwrapped and the last wrapped measurement.
    mutable std::array<Measure, 2> m_measures;
    Built m_built;
};
NAMES(Text::Align, Left, Center, Right)
} // namespace engine
