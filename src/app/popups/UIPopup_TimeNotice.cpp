#include "app/popups/UIPopup_TimeNotice.h"

#include "app/popups/Notice.h"
#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "core/text/TextTruncExt.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"

REGISTER(UIPopup_TimeNotice, "P_TimeNotice");

void Notice(std::string_view tag, float seconds)
{
    UIPopup_TimeNotice::Open(FormatTag(tag), seconds);
}

static const bool isKnownToLabels = (TextTruncExt::ShowNotice = Notice, true);

void UIPopup_TimeNotice::Open(std::string text, float duration, Then<> closed)
{
    if (const Ref<UIManager> manager = UIManager::Instance)
        manager->ClosePopupUI(manager->FindComponent<UIPopup_TimeNotice>(eUIType::P_TimeNotice));
    OpenPopup(&UIPopup_TimeNotice::SetData, std::move(text), duration, std::move(closed));
}

void UIPopup_TimeNotice::SetData(std::string text, float duration, Then<> closed)
{
    m_content->text = std::move(text);
    m_duration = duration;
    m_deltatime = 0;
    onCloseCallback = std::move(closed);
}

bool UIPopup_TimeNotice::Shows(std::string_view text) const
{
    return isActive() && m_content->text == text;
}

void UIPopup_TimeNotice::OnFrame()
{
    m_deltatime += Clock::UnscaledDelta();
    if (m_deltatime >= m_duration)
        OnClickClose();
}

void UIPopup_TimeNotice::OnClickClose()
{
    m_content->text.clear();
    Close();
    std::exchange(onCloseCallback, {})();
}
