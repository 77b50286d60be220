#pragma once
#include "engine/base/Event.h"
#include "engine/system/Input.h"

#include <map>
#include <optional>
#include <string>

namespace engine {
// What the keys of the player's keyboard write. Input names a key by its place, which is the same on every keyboard, so
// only captions and the shortcuts of text fields ask for this.
struct KeyboardLayout {
    // The characters that the keys of letters and signs write without Shift. Digits aren't in it: their keys bear them
    // on every keyboard. It is empty until the display has told it, and without a display.
    std::map<Key, char32_t> written;

    static const KeyboardLayout& Current();

    // The window calls this when the layout has changed. A test may do so too.
    static void Put(KeyboardLayout layout);

    // Raised when Current() has changed. Whoever shows a key's name listens.
    static Event<> changed;

    // Returns what is printed on the key of a letter or a sign: "A" for Key('q') on a French keyboard. Is empty for
    // other keys, for an unknown layout, and for one that writes no Latin letters: such keyboards bear those of a US
    // keyboard too.
    std::string LabelOf(Key key) const;

    // Returns the key that writes the same on a US keyboard: Key('a') for Key('q') on a French one. Where there is
    // none, and for letters that aren't Latin, it is the same key.
    Key WrittenBy(Key key) const;

    // Returns the key for which WrittenBy returns `wanted`, or Key::None. Of two keys, it is the one that writes that.
    Key PlaceOf(Key wanted) const;

    bool WritesLatin() const;

private:
    std::optional<Key> FindWrittenBy(Key key) const;
};
} // namespace engine
