#include "app/widgets/AmountField.h"

#include "core/text/Format.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"

REGISTER(AmountField);

void AmountField::Connect(Ref<Button> spender, Then<int32_t> typed)
{
    m_spender = spender;
    m_typed = std::move(typed);
}

void AmountField::OnCreated()
{
    TextField::OnCreated();

    // A digit more or less would leave the separators at wrong places, so they go while the player types.
    selected.Add(this, [this] {
        m_amountBefore = m_amount;
        SetQuietly(std::to_string(m_amount));
        SelectAll();
    });
    changed.Add(this, [this](const std::string& text) {
        m_changedInFrame = Clock::FrameCount();
        m_typed(core::ReadTypedNumber(text).value_or(m_amountBefore));
    });
    deselected.Add(this, [this] { OnTypingEnded(); });
}

void AmountField::Show(int32_t amount)
{
    m_amount = amount;
    if (!IsSelected())
        SetQuietly(core::FormatForPlayer(format, amount));
}

void AmountField::OnTypingEnded()
{
    // What was typed in this frame isn't on the screen yet.
    const bool isSeen = m_changedInFrame != Clock::FrameCount() && core::ReadTypedNumber(Current()) == m_amount;
    if (!isSeen)
        m_spender->IgnoreTaps();
    Show(m_amount);
}
