#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "lobby/fighters/UIUnit_Fatigue.h"

class FatigueData;

// The fatigue of one fighter and of the account, with the time until each recovers.
class UIUnit_FighterFatigueInfo : public UIBase, public IHandleMessage {
public:
    void Initialize() override;

    // Also starts the countdowns, which run while the unit is switched on.
    void SetData(std::shared_ptr<const FatigueData> data);

    void RefreshUI();

    void ResetUpdater() { m_updater.Stop(); }

    void OnClickToolTip() { m_objToolTip->SetActive(true); }

    void OnClickToolTipHide() { m_objToolTip->SetActive(false); }

    // Leads to the battle pass that unlocks the account's points.
    void OnClickEventPage();

    void HandleMessage(const Telegram& telegram) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine UpdateRemainTime();

    std::shared_ptr<const FatigueData> m_data;
    RoutineHandle m_updater;

    Child<UIUnit_FighterFatigueGauge> m_unitFatigue;
    Child<Text> m_txtBaseValue;
    Child<Text> m_txtExtraValue;
    Child<Text> m_txtTotalValue;
    Child<SceneObject> m_objAccountLock;
    Child<SceneObject> m_objToolTip;
    Child<Text> m_txtFatigueRemainTime;
    Child<Text> m_txtExtraFatigueRemainTime;
    Child<Text> m_txtAccountFatigueRemainTime;
    FIELDS_OF(UIUnit_FighterFatigueInfo, UIBase, m_unitFatigue, m_txtBaseValue, m_txtExtraValue, m_txtTotalValue,
              m_objAccountLock, m_objToolTip, m_txtFatigueRemainTime, m_txtExtraFatigueRemainTime,
              m_txtAccountFatigueRemainTime)
    METHODS(UIUnit_FighterFatigueInfo, OnClickToolTip, OnClickToolTipHide, OnClickEventPage)
};
