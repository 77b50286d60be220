#pragma once
#include "engine/math/Math.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct TextStyle {
    float size = 0;

    // Empty where no tag names a colour.
    std::optional<Color> color;

    bool isBold = false;
};

// A text without its tags.
struct StyledText {
    // Reaches up to the next run.
    struct Run {
        size_t begin = 0; // bytes
        TextStyle style;
    };

    std::string characters;
    std::vector<Run> runs;
};

enum class TagHandling { Obey, Show };

// Reads the tags <color=#rrggbb>, <color=gold>, <size=n> and <b>. Whatever else looks like a tag stays in the text.
// Replaces `styled`, but keeps its memory.
void ReadRichText(std::string_view text, float size, TagHandling tags, StyledText& styled);
} // namespace engine
