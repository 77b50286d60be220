#include "battle/ui/hud/UIUnit_Latency.h"

#include "app/messages/Telegram.h"
#include "app/messages/TelegramCenter.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_Latency);

void UIUnit_Latency::Initialize()
{
    UIBase::Initialize();
    ShowLatencyValue(false);
}

void UIUnit_Latency::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIUpdate_Latency);
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIShow_Latency);
}

void UIUnit_Latency::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}

void UIUnit_Latency::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::UIShow_Latency)
        ShowLatencyValue(telegram.dataBool);
    else if (telegram.dataString == m_ownerAccountID)
        UpdateLatency(telegram.dataInt, telegram.dataLong);
}

void UIUnit_Latency::ShowLatencyValue(bool isShow)
{
    EngineExts::SafeSetActive(m_txLatencyValue, isShow);
}

void UIUnit_Latency::UpdateLatency(int32_t stateInt, int64_t latency)
{
    constexpr int32_t mostBars = 4;
    for (int32_t i = 0; i < std::ssize(m_imgLatencyBars); ++i) {
        EngineExts::SafeSetActive(m_imgLatencyBars[i], stateInt < mostBars - i);
        CanvasExts::SafeSetColor(m_imgLatencyBars[i], GetColor(stateInt));
    }
    CanvasExts::SafeSetText(m_txLatencyValue, std::to_string(latency));
}

Color UIUnit_Latency::GetColor(int32_t index) const
{
    return index >= 0 && index < std::ssize(m_stateColors) ? m_stateColors[index] : Color{1, 0, 0, 1};
}
