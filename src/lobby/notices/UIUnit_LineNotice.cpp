#include "lobby/notices/UIUnit_LineNotice.h"

#include "app/widgets/UIFlowText.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"
#include "lobby/notices/NoticeController.h"

REGISTER(UIUnit_LineNotice);

void UIUnit_LineNotice::OnEnabled()
{
    NoticeController::Instance()->OnChangedNotice.RegistListener({this, &UIUnit_LineNotice::ShowNoticeList});
}

void UIUnit_LineNotice::OnDisabled()
{
    if (NoticeController::IsInstantiated())
        NoticeController::Instance()->OnChangedNotice.RemoveListener({this, &UIUnit_LineNotice::ShowNoticeList});
}

void UIUnit_LineNotice::ShowNoticeList()
{
    const NoticeController& notices = *NoticeController::Instance();
    m_noticeList.clear();
    for (int32_t i = 0; i < notices.Count(); ++i)
        m_noticeList.push_back(notices.GetNotice(i));
    m_iconArea->object->SetActive(!m_noticeList.empty());
    m_noticeIndex = -1;
    m_flowText->SetCallback([this] { OnNextNotice(); });
    OnNextNotice();
}

void UIUnit_LineNotice::OnNextNotice()
{
    m_isDelayNext = false;
    if (m_noticeList.empty())
        return m_flowText->SetText("");
    m_lastUpdateTime = Clock::UnscaledTime();
    m_noticeIndex = (m_noticeIndex + 1) % static_cast<int32_t>(m_noticeList.size());
    m_flowText->SetText(m_noticeList[m_noticeIndex]);
    m_isDelayNext = !m_flowText->IsNeedFlow();
    m_iconArea->SetWidth(m_isDelayNext ? m_flowText->GeTextAreaWidth() : m_flowText->GetFlowAreaWidth());
}

void UIUnit_LineNotice::OnFrame()
{
    if (m_isDelayNext && Clock::UnscaledTime() > m_lastUpdateTime + m_noFlowDelay)
        OnNextNotice();
}
