#pragma once
#include "engine/base/Event.h"
#include "engine/ui/Graphic.h"

namespace engine {
struct Font : Asset {};

struct Text : Graphic {
    Text() { receivesTaps = false; }

    std::string text;    // with <color=#rrggbb>, <size=n> and <b>
    std::string caption; // small and grey above the text, which else stands in the middle of its height
    Ref<Font> font;
    float size = 28;
    bool wrap = true;
    enum class Align { Left, Center, Right } align = Align::Left;
    int32_t LineCount() const;
    float PreferredWidth() const; // of its longest line, unwrapped
    float PreferredHeight(float width) const;
    Event<> rebuilt; // its text or size changed; a handler may set the text again

    FIELDS_OF(Text, Graphic, text, caption, font, size, wrap, align)

protected:
    void OnAttached() override;

private:
    friend struct internal::Ui;

    struct Measure {
        std::string text;
        float size = -1, width = 0; // what was measured: for which size and width
        bool plain = false;
        int32_t lines = 0;
        float widest = 0, height = 0;
    };

    const Measure& Measured(float width) const;

    bool m_plain = false;                      // tags are shown: what somebody typed
    size_t m_caret = 0;                        // in what was typed: when all is too long, the part around it is shown
    mutable std::array<Measure, 2> m_measures; // the last unwrapped and the last wrapped one

    struct Built {
        std::string text, caption;
        float size = 0;
        Vec2 area;
        bool once = false;
    } m_built; // at the last `rebuilt`
};
NAMES(Text::Align, Left, Center, Right)
} // namespace engine
