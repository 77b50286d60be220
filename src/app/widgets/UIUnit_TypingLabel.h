#pragma once
#include "app/ui/UIBase.h"

// Types a text into the label on its object, one character at a time and with a sound. Tags take no time.
class UIUnit_TypingLabel : public UIBase {
public:
    void SetText(std::string text) { m_msg = std::move(text); }

    // Starts again with an empty label. `tick` is the seconds of real time for each character.
    void StartTyping(float tick);

    // Shows the whole text at once.
    void Skip();

    // The text with only its first `count` characters visible. The others are transparent and keep their place, so that
    // no word begins at a line's end and then moves to the next line. All tags stay.
    static std::string TypedText(std::string_view text, int32_t count);

    void OnCreated() override;
    void OnFrame() override;

    bool IsEnd = false;

    FIELDS_OF(UIUnit_TypingLabel, UIBase)
    METHODS(UIUnit_TypingLabel, Skip)

private:
    static constexpr char COMMANDSTART = '<';
    static constexpr char COMMANDEND = '>';
    static constexpr char SLASH = '/';

    void Show(std::string text);

    std::string m_msg;
    float m_tick = 0;      // seconds
    float m_deltaTime = 0; // seconds since the last character
    int32_t m_tickCount = 0;
};
