#pragma once
#include "app/ui/Then.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"

// A field in which the player types an amount, such as what he wants to exchange. Every field for an amount is one.
//
// A tap marks the amount, and what the player types takes its place. Each number that he types counts at once, so that
// the cost beside the field always belongs to it. While his text is empty or no number, the amount from before the
// typing counts.
//
// When the typing ends, the field shows the amount that counts. If that isn't what the player typed, or if his text
// hasn't been on the screen yet, the button that spends the amount ignores taps for half a second: he can't have meant
// them for an amount that he hadn't seen. All other buttons work at once.
class AmountField : public TextField {
public:
    // Every screen calls this once. `spender` is the button that spends the amount. `typed` gets the amount after each
    // change of the text, even if it lies outside all limits. Answer it with Show.
    void Connect(Ref<Button> spender, Then<int32_t> typed);

    // Sets the amount that counts.
    void Show(int32_t amount);

    // How the amount is written while nobody types.
    std::string format = "{0}";

    FIELDS_OF(AmountField, TextField, format)

private:
    void OnCreated() override;
    void OnTypingEnded();

    Ref<Button> m_spender;
    Then<int32_t> m_typed;
    int32_t m_amount = 0;

    // The amount that counted when the typing began.
    int32_t m_amountBefore = 0;

    // Clock::FrameCount when the text last changed.
    int32_t m_changedInFrame = -1;
};
