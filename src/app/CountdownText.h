#pragma once
#include "app/Then.h"
#include "engine/Component.h"

#include <string>

// Shows a time that runs down in the label beside it, which is written only when it reads differently. Hiding the label
// does not end it.
class CountdownText : public Component {
public:
    using Remaining = std::function<int64_t()>; // seconds
    using Words = std::function<std::string(int64_t seconds)>;

    // In place of the time that the label shows so far. `over` is called once nothing remains, also at once.
    static void Start(Text* label, Remaining remaining, Words words, Then<> over = {});
    static void Stop(Text* label);

    void OnFrame() override;

private:
    Remaining m_remaining;
    Words m_words;
    Then<> m_over;
    int64_t m_shown = 0;
};
