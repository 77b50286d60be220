#include "net/UIPopup_NetworkError_canvas.h"

#include "data/tables/texts/StringTable.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

REGISTER(UIPopup_NetworkError_canvas, "P_NetworkError_canvas");

void UIPopup_NetworkError_canvas::SetTitle(std::string_view tag)
{
    m_txtTitle->text = TableData::StringTable::ByTag(tag);
}

void UIPopup_NetworkError_canvas::SetDescription(std::string text)
{
    m_lblDesc->text = std::move(text);
}

void UIPopup_NetworkError_canvas::SetCallback(std::function<void()> ok, std::function<void()> cancel)
{
    m_okCallback = std::move(ok);
    m_cancelCallback = std::move(cancel);
}

void UIPopup_NetworkError_canvas::SetNoButton()
{
    m_okButtonLabel.clear();
    CancelAutoOk();
    m_buttonOK->object->SetActive(false);
    m_buttonCancel->object->SetActive(false);
}

void UIPopup_NetworkError_canvas::SetOneButton(std::string_view tag)
{
    m_okButtonLabel = TableData::StringTable::ByTag(tag);
    CancelAutoOk();
    m_buttonOK->object->SetActive(true);
    m_buttonCancel->object->SetActive(false);
}

void UIPopup_NetworkError_canvas::SetTwoButton(std::string_view okTag, std::string_view cancelTag)
{
    SetOneButton(okTag);
    m_lblCancel->text = TableData::StringTable::ByTag(cancelTag);
    m_buttonCancel->object->SetActive(true);
}

bool UIPopup_NetworkError_canvas::HasButtons() const
{
    return m_buttonOK->object->IsActive();
}

void UIPopup_NetworkError_canvas::SetAutoOk(float seconds)
{
    CancelAutoOk();
    m_autoOkWaiter = StartRoutine(CountDown(Clock::RealTime() + seconds));
}

void UIPopup_NetworkError_canvas::CancelAutoOk()
{
    m_autoOkWaiter.Stop();
    m_lblOk->text = m_okButtonLabel;
}

Routine UIPopup_NetworkError_canvas::CountDown(double endTime)
{
    while (Clock::RealTime() < endTime) {
        m_lblOk->text = fmt::format("{0} ({1})", m_okButtonLabel, std::ceil(endTime - Clock::RealTime()));
        co_await NextFrame();
    }
    m_lblOk->text = m_okButtonLabel;
    OnClickOK();
}

void UIPopup_NetworkError_canvas::OnClickOK()
{
    if (const auto ok = m_okCallback)
        ok();
}

void UIPopup_NetworkError_canvas::OnClickCancel()
{
    if (const auto cancel = m_cancelCallback)
        cancel();
}

bool UIPopup_NetworkError_canvas::EscapeEvent()
{
    OnClickCancel();
    return true;
}
