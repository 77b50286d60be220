#include "unused/app/UIIndicator.h"

#include "app/ui/UIManager.h"
#include "engine/base/Reset.h"

std::map<IndicatorCall, UIIndicator> UIIndicator::Indicators;

const bool UIIndicator::s_resets = OnReset([] {
    for (auto& [caller, indicator] : Indicators)
        indicator.m_timer.Stop();
    Indicators.clear();
});

UIIndicator& UIIndicator::Of(IndicatorCall caller)
{
    return Indicators.try_emplace(caller, caller).first->second;
}

void UIIndicator::ShowIndicator(IndicatorCall caller, std::function<void()> timedOut, float seconds)
{
    UIIndicator& indicator = Of(caller);
    indicator.Start(seconds);
    indicator.m_endCallback = std::move(timedOut);
}

void UIIndicator::HideIndicator(IndicatorCall caller)
{
    Of(caller).EndWithNoTimeOutCallback();
}

void UIIndicator::Start(float seconds)
{
    if (seconds > 0 && m_timer.IsRunning())
        End();
    if (!UIManager::Instance)
        return;
    if (seconds > 0)
        m_timer = UIManager::Instance->StartRoutine(CountDown(seconds));
    UIManager::Instance->ShowIndicator(true, m_callType);
}

Routine UIIndicator::CountDown(float seconds)
{
    co_await RealSeconds(seconds);
    End();
}

void UIIndicator::EndWithNoTimeOutCallback()
{
    m_endCallback = nullptr;
    End();
}

void UIIndicator::End()
{
    std::exchange(m_timer, {}).Stop();
    if (UIManager::Instance)
        UIManager::Instance->ShowIndicator(false, m_callType);
    if (const auto timedOut = std::exchange(m_endCallback, nullptr))
        timedOut();
}
