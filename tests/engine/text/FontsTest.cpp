#include "engine/text/Fonts.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Fonts, MarksThatAreStackedWithoutEndStayOnTheirLine)
{
    std::vector<ShapedGlyph> glyphs;
    Fonts::Shape("\u0E01\u0E48\u0E48\u0E48\u0E48\u0E48\u0E48\u0E48\u0E48", Face::Bold, glyphs);
    ASSERT_EQ(glyphs.size(), 9u);
    EXPECT_GT(glyphs[3].offset.y, 0.1f) << "the second mark has a place of its own";
    EXPECT_LT(glyphs.back().offset.y, 0.5f);
}
