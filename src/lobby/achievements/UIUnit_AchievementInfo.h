#pragma once
#include "app/ui/Then.h"
#include "engine/ui/Button.h"
#include "lobby/achievements/AchievementProgressWidget.h"
#include "lobby/achievements/UIUnit_AchievementTrophy.h"

class AchievementData;

// The progress and state of one achievement, with the button that claims its reward.
class UIUnit_AchievementInfo : public AchievementProgressWidget {
public:
    void SetData(std::shared_ptr<AchievementData> data);

    // With a callback, a tap claims nothing and reports the achievement's index instead.
    void SetClickCallback(Then<int32_t> clicked) { m_callback = std::move(clicked); }

    void OnClickSlot();
    void RefreshUI() override;
    void HandleMessage(const Telegram& telegram) override;

private:
    std::shared_ptr<AchievementData> m_data;
    Then<int32_t> m_callback;

    Child<UIUnit_AchievementTrophy> m_unitTrophy;
    Child<Button> m_buttonGetReward;
    FIELDS_OF(UIUnit_AchievementInfo, AchievementProgressWidget, m_unitTrophy, m_buttonGetReward)
    METHODS(UIUnit_AchievementInfo, (OnClickSlot, m_buttonGetReward))
};
