#pragma once
#include "engine/ui/TextField.h"

// A field in which the player types an amount, such as what he wants to exchange. Every field for an amount is one.
//
// Each number that he types counts at once, so that the cost beside the field always belongs to it. His text stays as
// it is until the typing ends. Then the field shows the amount that counts. If that isn't what he typed, because of a
// limit or because his text was unclear, the tap that has ended the typing does nothing else, and neither does a second
// click: he can't have meant them for an amount that he hadn't seen. The same holds after a slow frame, when his text
// isn't on the screen yet. Whoever leaves the screen with half a number typed can tap at once.
class AmountField : public TextField {
public:
    // Raised with each whole number that the player types, even if it lies outside all limits. Answer it with Show.
    Event<int32_t> typed;

    // Sets the amount that counts.
    void Show(int32_t amount);

    // How the amount is written while nobody types.
    std::string format = "{0}";

    FIELDS_OF(AmountField, TextField, format)

private:
    void OnCreated() override;
    void OnTypingEnded();

    int32_t m_amount = 0;

    // Clock::FrameCount when the text last changed.
    int32_t m_changedInFrame = -1;
};
