#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/Text.h"

#include <functional>

class InGameManager;

// The last two digits of the round's remaining seconds. It tells the scene once when the time is up.
class UIUnit_Timer : public UIBase {
public:
    // Begins a new round.
    void InitTime();
    void UpdateText();

    void OnCreated() override;
    void OnEnabled() override;

    void OnFrame() override { UpdateText(); }

    // Returns the remaining seconds.
    std::function<float()> m_getTime;

    // The tens and the units.
    Child<Text> m_txtTimerSecondText1;
    Child<Text> m_txtTimerSecondText2;
    FIELDS_OF(UIUnit_Timer, UIBase, m_txtTimerSecondText1, m_txtTimerSecondText2)

private:
    void ShowSeconds(float remaining);

    Ref<const InGameManager> m_battle;
    bool m_sendGameEnd = false;
    int32_t m_lastSec = -1;
};
