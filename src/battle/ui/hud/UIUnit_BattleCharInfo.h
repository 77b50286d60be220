#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "data/model/match/FighterOrder.h"
#include "engine/math/Math.h"

#include <optional>

class Actor;
class CanvasUnit_InGameFighterSlot;
class Character;
class Team;
class UIUnit_AccountTitle;
class UIUnit_ConditionHpBar;
class UIUnit_PowerGauge;
class UIUnit_TierIcon;
struct AccountTitleData;
struct AccountTitleFrameData;

// One side's panel of the HUD: the active fighter with its gauges, the player, and the fighters on the bench.
// Any of its parts may be missing.
class UIUnit_BattleCharInfo : public UIBase, public IHandleMessage {
public:
    void Initialize() override;

    // Shows the team's active fighter, and records it as that side's previous fighter.
    void SetData(const Team* team, bool isMyTeam);
    void SetCharData(const Character* fighter, bool isMyTeam);

    // Shows the active fighter and the bench, on which those who come next stand first.
    void UpdateTeamData(const Team* team, FighterOrder order, bool isMyTeam);

    void SetName(const std::string& name);
    void SetTierIcon(AccountTierGrade tierGrade);

    // The title is hidden unless there is both a text and a frame.
    void SetAccountTitle(const AccountTitleData* data, const AccountTitleFrameData* frameData, Color color);
    void HideAccountTitle();

    // Sets the bar to the actor's health at once.
    void UpdateHP(const Actor* actor);

    // With `hpAction` the bar slides to the new value, unless that is 0.
    void SetHp(float fNewCurHP, bool hpAction);
    void PlayHpBarAction(float curHp);

    void InitHpBarCorutine() { m_hpBarGoal.reset(); }

    void SetBarHpValue(float value);
    void ShowHpBarEffect(float value);
    float BarHpValue() const;

    void UpdatePowerGauge(float fCurrentPG);

    void ShowGuardPoint(bool flag);

    // The gauge drops to this value at once, or rises to it by its whole length in a second.
    void UpdateGuardPointValue(float value) { m_currentGuardPoint = value; }

    void SetGuardPointSiderValue(float value);

    void HandleMessage(const Telegram& telegram) override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;

    // The entity id of the fighter that is shown, or -1.
    int64_t Index = -1;

    Ref<UIUnit_ConditionHpBar> m_unitHpBar;

    // Flashes over the bar whenever that shrinks.
    Ref<Image> m_imgHpBarEffect;
    Ref<CanvasUnit_InGameFighterSlot> m_unitFighterSlot;
    std::vector<Ref<CanvasUnit_InGameFighterSlot>> m_unitFighterSlots;
    Ref<Text> m_txtCharNameText;
    Ref<UIUnit_TierIcon> m_unitTierIcon;
    Ref<UIUnit_AccountTitle> m_unitAccountTitle;
    Ref<UIUnit_PowerGauge> m_unitPowerGauge;
    Ref<Slider> m_sliderGuard;
    FIELDS_OF(UIUnit_BattleCharInfo, UIBase, m_unitHpBar, m_imgHpBarEffect, m_unitFighterSlot, m_unitFighterSlots,
              m_txtCharNameText, m_unitTierIcon, m_unitAccountTitle, m_unitPowerGauge, m_sliderGuard)

private:
    float ShareOfMaxHp(float hp) const;
    void StepHpBar();

    // Shows the health at once, and nothing of what was lost: no blow has brought it about.
    void ResetHpBar();

    Ref<const Actor> m_owner;
    float m_currentHp = 0;
    float m_maxHp = 0;
    float m_currentGuardPoint = 0; // 0 to 1

    // The value to which the bar is sliding. It is no routine, so that a hit allocates nothing.
    std::optional<float> m_hpBarGoal;
    int32_t m_hpBarSteppedFrame = -1;
};
