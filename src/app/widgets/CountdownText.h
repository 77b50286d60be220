#pragma once
#include "app/ui/Then.h"
#include "core/time/DateTime.h"
#include "engine/scene/Component.h"

#include <string>

// Shows a countdown in the Text on the same object, and rewrites the text only when the number of seconds changes.
// While the label is hidden nothing is updated or called; the countdown catches up when the label is shown again.
class CountdownText : public Component {
public:
    // Returns the seconds that are left. It is called in every frame.
    using Remaining = std::function<int64_t()>;

    // Formats the seconds that are left for the label.
    using Words = std::function<std::string(int64_t seconds)>;

    // The usual words: the two largest units of the time that is left.
    static std::string CommonWords(int64_t seconds);

    // Starts a countdown on `label`, replacing the label's previous countdown. Calls `over` once when no time is left,
    // which can be before Start returns. The label then keeps its last text: `words` is never called with 0.
    static void Start(Text* label, Remaining remaining, Words words, Then<> over = {});

    // Counts down to a time of the server. A begun second counts, so `over` runs when that time has come, and not
    // before.
    static void StartUntil(Text* label, DateTime end, Words words, Then<> over = {});

    // Ends the countdown without calling `over`. Does nothing on a label that has no countdown.
    static void Stop(Text* label);

    void OnFrame() override;

private:
    Remaining m_remaining;
    Words m_words;
    Then<> m_over;

    // The seconds that the label shows now.
    int64_t m_shown = 0;
};
