#include "economy/currency/UIPopup_ApRecover.h"

#include "core/text/StringFormatter.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

REGISTER(UIUnit_ApRecover);
REGISTER(UIPopup_ApRecover, "P_ApRecover_canvas");
REGISTER(UIPopup_ApRecoverResult, "P_ApRecoverResult_canvas");

void UIUnit_ApRecover::UpdateContent(const ApRecoverData& option)
{
    m_data = option;
    m_unitReward->SetData(&m_data->Goods);
    m_unitReward->ShowCount(false);
    m_txtAmount->text = FormatTag("Game.Lobby.Refill.Owned", m_unitReward->GetCountString());
    m_txtName->text = option.Name();
    m_txtDesc->text = option.Desc;
    m_btnUse->interactable = option.ActiveUseButton;
}

void UIUnit_ApRecover::OnClickUse()
{
    if (m_data && m_data->OnClickUse)
        m_data->OnClickUse(*m_data);
}

void UIPopup_ApRecover::UpdateContents(std::vector<ApRecoverData> options)
{
    m_scrollView->SetContents<UIUnit_ApRecover>(std::move(options));
}

void UIPopup_ApRecoverResult::Open(int32_t before, int32_t after, float duration)
{
    OpenPopup(&UIPopup_ApRecoverResult::SetData, before, after, duration);
}

void UIPopup_ApRecoverResult::SetData(int32_t before, int32_t after, float duration)
{
    SetAP(before, after);
    SetDuration(duration);
    EnablePopup(true);
}

void UIPopup_ApRecoverResult::SetAP(int32_t before, int32_t after)
{
    m_txtBefore->text = std::to_string(before);
    m_txtAfter->text = std::to_string(after);
}

void UIPopup_ApRecoverResult::SetDuration(float duration)
{
    m_duration = duration;
    m_deltatime = 0;
}

void UIPopup_ApRecoverResult::OnFrame()
{
    m_deltatime += Clock::UnscaledDelta();
    if (m_deltatime >= m_duration)
        OnClickClose();
}
