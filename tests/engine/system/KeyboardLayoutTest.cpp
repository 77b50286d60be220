/*
 * Checks KeyboardLayout both ways on sample keyboards: LabelOf gives what a key bears, PlaceOf
 * finds the key that writes a wanted character, and WrittenBy goes back from there. Keys are named
 * by their place on a US keyboard, so Key('q') is the one that writes A in France.
 */
#include "tests/support/Keyboards.h"

#include <gtest/gtest.h>

TEST(KeyboardLayout, KeysAreCalledWhatIsPrintedOnThem)
{
    struct Case {
        const char* what;
        // The empty layout of the last case is a temporary; bound in a braced initializer, it
        // lives as long as cases.
        const KeyboardLayout& layout;
        Key key;
        const char* label;
    };

    const Case cases[] = {
        {"French Q", FrenchKeyboard, Key('q'), "A"},
        {"French [", FrenchKeyboard, Key::LeftBracket, "^"},
        {"French '", FrenchKeyboard, Key::Quote, "Ù"},
        {"German ;", GermanKeyboard, Key::Semicolon, "Ö"},
        {"German -, which has no capital", GermanKeyboard, Key::Minus, "ß"},
        {"Turkish I, without a dot", TurkishKeyboard, Key('i'), "I"},
        {"Turkish ', with a dot", TurkishKeyboard, Key::Quote, "İ"},
        {"US i", UsKeyboard, Key('i'), "I"},
        {"Russian Q, which bears a Latin letter too", RussianKeyboard, Key('q'), ""},
        {"Russian /", RussianKeyboard, Key::Slash, ""},
        {"a digit", FrenchKeyboard, Key('1'), ""},
        {"no display", {}, Key('q'), ""},
    };
    for (const Case& c : cases)
        EXPECT_EQ(c.layout.LabelOf(c.key), c.label) << c.what;
}

TEST(KeyboardLayout, FindsTheKeyThatWritesALetter)
{
    struct Case {
        const char* what;
        const KeyboardLayout& layout;
        Key written;
        Key place;
    };

    const Case cases[] = {
        {"French A", FrenchKeyboard, Key('a'), Key('q')},
        {"French M", FrenchKeyboard, Key('m'), Key::Semicolon},
        {"German -, whose US key writes ß", GermanKeyboard, Key::Minus, Key::Slash},
        {"Russian V", RussianKeyboard, Key('v'), Key('v')},
        {"Russian .", RussianKeyboard, Key::Period, Key::Slash},
    };
    // Both ways have to agree: French M is found at Semicolon, and Semicolon writes M.
    for (const Case& c : cases) {
        EXPECT_EQ(c.layout.PlaceOf(c.written), c.place) << c.what;
        EXPECT_EQ(c.layout.WrittenBy(c.place), c.written) << c.what;
    }
    // None comes back when the key in that place writes the character of another US key and no
    // other key writes the wanted one; a key whose place writes something foreign to US keys stays
    // where it is.
    EXPECT_EQ(GermanKeyboard.PlaceOf(Key::Slash), Key::None) << "its key writes -";
    EXPECT_EQ(FrenchKeyboard.PlaceOf(Key::Slash), Key::Slash) << "its key writes !, which no US key does";
    for (const Key key : {Key::None, Key::Space, Key::F1, Key('1')})
        EXPECT_EQ(FrenchKeyboard.PlaceOf(key), key);
}
