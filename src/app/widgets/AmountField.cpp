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
    selected.Add(this, [this] { SetQuietly(std::to_string(m_amount)); });
    changed.Add(this, [this](const std::string& text) {
        m_changedInFrame = Clock::FrameCount();
        if (const std::optional<int32_t> amount = core::ReadTypedNumber(text))
            m_typed(*amount);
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
