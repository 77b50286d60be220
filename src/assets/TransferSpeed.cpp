#include "assets/TransferSpeed.h"

#include "core/text/ToolsTexts.h"

void TransferSpeed::ResetTransferSpeed(double now)
{
    m_history.assign(1, {0, now});
    m_text.clear();
}

void TransferSpeed::CalculcateTransferSpeed(int64_t current, double now)
{
    constexpr double SecondsBetweenSamples = 1;
    constexpr size_t MostSamples = 10;
    if (now - m_history.back().time < SecondsBetweenSamples)
        return;
    if (m_history.size() == MostSamples)
        m_history.pop_front();
    m_history.push_back({current, now});
    const double speed = static_cast<double>(current - m_history.front().size) / (now - m_history.front().time);
    m_text = Ombrine::Tools::GetProperBytesPerSpeedUnitString(static_cast<float>(std::max(speed, 0.0)));
}
