#include "economy/currency/RefillUnits.h"

#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/RenewCalls.h"

REGISTER(UIUnit_AP);
REGISTER(UIUnit_Energy);
REGISTER(UIUnit_APListener);
REGISTER(UIUnit_EnergyListener);

void RefillUnit::SetCurrent(int32_t count, int32_t max)
{
    m_txtValue->text = FormatTag("System.Corvane.Lobby.AP.Value.Name", count, max);
}

void RefillUnit::SetRemainTime(std::string text)
{
    m_txtRefill->text = std::move(text);
}

void RefillUnit::EnableRefillRemainTime(bool enable)
{
    if (!enable || !IsFull())
        m_objRefill->SetActive(enable);
}

bool RefillUnit::EnableRefillRemainTimeObject() const
{
    return m_objRefill->IsActive();
}

void UIUnit_Energy::SetCurrent(int32_t count, int32_t max)
{
    SetActive(max != 0 || !IsHide);
    if (!isActive())
        return;
    RefillUnit::SetCurrent(count, max);
    m_imgBar->fillAmount = max > 0 ? std::min(float(count) / float(max), 1.0f) : 0;
}

// --- Listeners. The currency manager drops one that has been destroyed. ---

void RefillListener::OnCreated()
{
    UIBase::OnCreated();
    m_unit = object->Get<RefillUnit>();
    if (m_unit)
        m_unit->EnableRefillRemainTime(false);
}

void UIUnit_APListener::OnCreated()
{
    RefillListener::OnCreated();
    CurrencyManager::Instance()->RegistAPListener({this, &UIUnit_APListener::OnChange});
}

void UIUnit_EnergyListener::OnCreated()
{
    RefillListener::OnCreated();
    CurrencyManager::Instance()->RegistEnergyListener({this, &UIUnit_EnergyListener::OnChange});
}

void RefillListener::OnChange(CurrencyManager::ActionPoint points)
{
    const DateTime updateTime = DateTimeExts::ToDateTime(points.m_updateTime);
    const bool hasRecovered = updateTime > std::exchange(m_updateTime, updateTime);
    if (!m_unit)
        return;
    m_unit->SetCurrent(points.m_value, points.m_maxValue);
    if (hasRecovered || m_unit->IsFull())
        m_unit->EnableRefillRemainTime(false);
}

void RefillListener::OnClickEnableRefillTime()
{
    if (m_unit)
        m_unit->EnableRefillRemainTime(!m_unit->EnableRefillRemainTimeObject());
}

void RefillListener::OnFrame()
{
    if (!m_unit || !m_unit->EnableRefillRemainTimeObject())
        return;
    if (DateTimeExts::IsTimePassed(m_updateTime)) {
        NetworkManager::WEB<RenewCalls>()->RenewPoints();

        // A server that restores no points names no time to come.
        if (DateTimeExts::GetRemainTime(m_updateTime) < TimeSpan::OfMinutes(-1))
            return m_unit->EnableRefillRemainTime(false);
    }
    const TimeSpan left = std::max(DateTimeExts::GetRemainTime(m_updateTime), TimeSpan{});
    if (std::exchange(m_shownSeconds, left.TotalSeconds()) != left.TotalSeconds())
        m_unit->SetRemainTime(RemainTimeText(left));
}

std::string RefillListener::RemainTimeText(TimeSpan left)
{
    if (left.Hours() < 1 && left.Minutes() < 1)
        return fmt::format("{:02}", left.Seconds());
    return fmt::format("{:02}:{:02}", left.Hours(), left.Minutes());
}
