#include "lobby/account/UIPopup_AccountLevelUp.h"

#include "engine/ui/Text.h"

REGISTER(UIPopup_AccountLevelUp, "P_AccountLevelUp_canvas");

void UIPopup_AccountLevelUp::SetData(Rise rise, std::function<void()> onClose)
{
    SetOnClickCloseCallback(std::move(onClose));
    SetRank(rise.rank);
    SetAP(rise);
}

void UIPopup_AccountLevelUp::SetRank(int32_t rank)
{
    for (const Child<Text>& label : m_txtRank)
        label->text = std::to_string(rank);
}

void UIPopup_AccountLevelUp::SetAP(const Rise& rise)
{
    m_txtMaxAP->text = std::to_string(rise.maxAP);
    m_txtNextMaxAP->text = std::to_string(rise.maxAP + rise.maxApIncrement);
    m_txtMaxAPIncrement->text = fmt::format("{:+}", rise.maxApIncrement);
    m_txtAP->text = std::to_string(rise.ap);
    m_txtNextAP->text = std::to_string(rise.ap + rise.apIncrement);
    m_txtAPIncrement->text = fmt::format("{:+}", rise.apIncrement);
}

void UIPopup_AccountLevelUp::OnClickClose()
{
    const std::function<void()> closed = std::exchange(m_onClickClose, nullptr);
    Close();
    if (closed)
        closed();
}
