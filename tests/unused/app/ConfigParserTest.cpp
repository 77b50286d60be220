
/*
 * Loads INI text and writes it back, so that the output shows which lines were kept and in what
 * form, then asks the typed getters for values that do not fit their type.
 */
#include "unused/app/ConfigParser.h"

#include <gtest/gtest.h>

TEST(ConfigParser, ReadsAndWritesIniText)
{
    struct Case {
        const char* what;
        const char* read;
        const char* written;
    };

    // In the second case the colon is the last separator, so the key is "url = host" and the value
    // is 80.
    const Case cases[] = {
        {"the first value and the first section win", "[a]\nx = 1\nx = 2\n[a]\ny = 3", "[a]\nx = 1\n"},
        {"a line splits at its last separator", "[a]\r\nurl = host:80\r\n", "[a]\nurl = host = 80\n"},
        {"comments and keys outside a section", "x = 1\n[a]\n  # y = 2\n;z = 3\nw=4", "[a]\nw = 4\n"},
        {"brackets in a value start a section", "[a]\nx = [] [b]\ny = 1", "[b]\ny = 1\n"},
    };
    for (const Case& c : cases) {
        ConfigParser parser;
        parser.LoadFromString(c.read);
        EXPECT_EQ(parser.SaveToString(), c.written) << c.what;
    }
}

TEST(ConfigParser, FallsBackOnMalformedValues)
{
    ConfigParser parser;
    parser.LoadFromString("[a]\nflag = YES\nwhole = 12\nhalf = 1.5");
    EXPECT_TRUE(parser.GetBool("a", "flag"));
    EXPECT_TRUE(parser.GetBool("a", "whole", true));
    EXPECT_EQ(parser.GetInt("a", "whole"), 12);
    // The text 1.5 is not cut to 1: a value that is no whole number gives the fallback.
    EXPECT_EQ(parser.GetInt("a", "half", 7), 7);
    EXPECT_EQ(parser.GetDouble("a", "half"), 1.5);
    EXPECT_TRUE(parser.Options("b").empty());
}
