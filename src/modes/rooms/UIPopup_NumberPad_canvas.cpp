#include "modes/rooms/UIPopup_NumberPad_canvas.h"

#include "engine/ui/Text.h"

#include <charconv>

REGISTER(UIPopup_NumberPad_canvas, "P_NumberPad_canvas");

void UIPopup_NumberPad_canvas::OpenForRoomNumber(std::function<void(int32_t)> confirm)
{
    OpenPopup(&UIPopup_NumberPad_canvas::SetData, std::move(confirm));
}

void UIPopup_NumberPad_canvas::SetData(std::function<void(int32_t)> confirm)
{
    onConfirmResultNumber = std::move(confirm);
    SetResultNumber("");
}

void UIPopup_NumberPad_canvas::SetResultNumber(std::string digits)
{
    m_digits = std::move(digits);
    for (size_t place = 0; place < m_resultNumber.size(); ++place)
        m_resultNumber[place]->text = place < m_digits.size() ? m_digits.substr(place, 1) : "";
}

void UIPopup_NumberPad_canvas::OnClickNumber(int32_t digit)
{
    if (m_digits.size() < NUMBER_MAX_LENGTH)
        SetResultNumber(m_digits + std::to_string(digit));
}

void UIPopup_NumberPad_canvas::OnClickBack()
{
    if (!m_digits.empty())
        SetResultNumber(m_digits.substr(0, m_digits.size() - 1));
}

// The action runs from a copy, because it may open the pad again.
void UIPopup_NumberPad_canvas::OnClickConfirm()
{
    int32_t number = 0;
    const bool isNumber = std::from_chars(m_digits.data(), m_digits.data() + m_digits.size(), number).ec == std::errc();
    if (const auto confirm = onConfirmResultNumber; isNumber && confirm)
        confirm(number);
}
