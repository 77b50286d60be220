#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"
#include "engine/math/Math.h"

// The quality of one player's connection, as bars and in milliseconds.
class UIUnit_Latency : public UIBase, public IHandleMessage {
public:
    // Hides the milliseconds.
    void Initialize() override;

    void SetData(std::string ownerAccountId) { m_ownerAccountID = std::move(ownerAccountId); }

    void ShowLatencyValue(bool isShow);

    // The state goes from 0, the best, to 3.
    void UpdateLatency(int32_t stateInt, int64_t latency);

    // A state without a colour is red.
    Color GetColor(int32_t index) const;

    void HandleMessage(const Telegram& telegram) override;
    void OnEnabled() override;
    void OnDisabled() override;

    std::string m_ownerAccountID;

    std::vector<Ref<Image>> m_imgLatencyBars;
    std::vector<Color> m_stateColors; // from the best connection to the worst; red where one is missing
    Ref<Text> m_txLatencyValue;
    FIELDS_OF(UIUnit_Latency, UIBase, m_imgLatencyBars, m_stateColors, m_txLatencyValue)
};
