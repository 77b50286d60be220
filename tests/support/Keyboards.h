#pragma once
#include "engine/system/KeyboardLayout.h"

#include <string_view>

// A keyboard that writes these characters, in the order of the keys on a US one: `-= qwertyuiop[] asdfghjkl;' \ then
// the key beside the left Shift, and zxcvbnm,./
inline KeyboardLayout KeyboardThatWrites(std::u32string_view characters)
{
    constexpr std::string_view places = "`-=qwertyuiop[]asdfghjkl;'\\<zxcvbnm,./";
    KeyboardLayout layout;
    for (size_t i = 0; i < places.size(); ++i)
        layout.written[Key(places[i])] = characters.at(i);
    return layout;
}

inline const KeyboardLayout UsKeyboard = KeyboardThatWrites(U"`-=qwertyuiop[]asdfghjkl;'\\<zxcvbnm,./");
inline const KeyboardLayout FrenchKeyboard = KeyboardThatWrites(U"²)=azertyuiop^$qsdfghjklmù*<wxcvbn,;:!");
inline const KeyboardLayout GermanKeyboard = KeyboardThatWrites(U"^ß´qwertzuiopü+asdfghjklöä#<yxcvbnm,.-");
inline const KeyboardLayout RussianKeyboard = KeyboardThatWrites(U"ё-=йцукенгшщзхъфывапролджэ\\/ячсмитьбю.");
inline const KeyboardLayout TurkishKeyboard = KeyboardThatWrites(U"\"*-qwertyuıopğüasdfghjklşi,<zxcvbnmöç.");
