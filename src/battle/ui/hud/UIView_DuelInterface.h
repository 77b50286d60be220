#pragma once
#include "app/ui/UIBase.h"
#include "battle/ui/hud/UIUnit_BattleCharInfo.h"
#include "battle/ui/hud/UIUnit_InGameMessage.h"
#include "core/ids.h"
#include "engine/scene/Routine.h"

#include <map>

class Character;
class ParentSet;
class Team;
class UIUnit_Combo;
class UIUnit_PracticeActiveUI;

// The HUD of a duel: both teams' panels, the timer, the combo counter and two message lines. It also starts the
// announcements of a round on the UIView_ProgressiveInterface. Any of its parts may be missing.
class UIView_DuelInterface : public UIBase {
public:
    void Initialize() override;

    // Moves what belongs on the local player's side, such as the combo counter, to the left or the right.
    void TopUIReverse(bool bLeft);
    void SetTeamData(const Team* team, bool bLeft, bool isMyTeam);

    // These go to the panel that shows the fighter, if any. With `hpAction` the bar slides to its new value.
    void SetCharacterHp(const Actor* character, bool hpAction);
    void UpdatePowerGaugeUI(int64_t targetID, float fValue);

    // A count below 1 hides the counter. The sound of a new tier always plays.
    void ShowComboCount(int32_t nCombo, bool isIgnoreSound = false);
    void HideComboCount();

    void ShowComboEffect(std::string_view /*title*/, int32_t /*value*/) {}

    // Loads the combo counter of the controlled fighter, and uses it once it has arrived.
    void SetCollaborationUI();
    void SetPracticeUI();
    void EnablePauseBtn(bool value);
    void ShowWatchingMark(bool value);
    void OnClickPauseBtn();
    void OnClickWatchingArea();

    void InitializeMessageUnit();

    // Shows a text on the message line that this priority uses. With -1 seconds it stays.
    void ShowMessage(std::string message, float seconds, ids::Priority priority);

    // The same for a message that is mostly not needed after all: it comes late enough not to flash up.
    void ShowMessageLate(std::string message, float seconds, ids::Priority priority);

    // Hides the message line that this priority uses.
    void HideMessage(ids::Priority priority);

    // Whether the message line that this priority uses shows anything.
    bool IsMessageShown(ids::Priority priority) const;

    // Each of these opens the overlay, plays an announcement there, and ends with it. The extra round is number 6.
    virtual Routine ShowRoundEffect(int32_t count);
    virtual Routine ShowReadyEffect();
    Routine ShowResultEffect_WinLose(eGameResult type);
    Routine ShowResultTimeOver();

    // These two play only while the HUD is shown. The group is that of the winning fighter.
    Routine ShowResultKO(int32_t otherCharacterEventGroup, std::string winPlayerName, bool perfect);
    Routine ShowWinnerIs(int32_t otherCharacterEventGroup);

    Ref<UIUnit_BattleCharInfo> m_leftCharInfo;
    Ref<UIUnit_BattleCharInfo> m_rightCharInfo;
    Ref<SceneObject> m_objTimer;

    // The parts that swap sides when the local player stands on the right.
    std::vector<Ref<ParentSet>> m_listParentChange;

    // The left and the right place of the combo counter.
    std::vector<Ref<Transform>> m_comboSpot;
    Ref<SceneObject> m_objPauseBtn;
    Ref<SceneObject> m_objWatchingMark;
    Ref<Tween> m_watchingMarkTween;
    Ref<UIUnit_InGameMessage> m_unitMessageHigh;
    Ref<UIUnit_InGameMessage> m_unitMessageLow;
    Ref<UIUnit_PracticeActiveUI> m_unitPracticeActiveUI;

    // The template of the practice panel, which the duel instantiates.
    Ref<SceneObject> m_practiceUnit;
    Ref<UIUnit_Combo> m_unitCombo;
    FIELDS_OF(UIView_DuelInterface, UIBase, m_leftCharInfo, m_rightCharInfo, m_objTimer, m_listParentChange,
              m_comboSpot, m_objPauseBtn, m_objWatchingMark, m_watchingMarkTween, m_unitMessageHigh, m_unitMessageLow,
              m_unitPracticeActiveUI, m_practiceUnit, m_unitCombo)
    METHODS(UIView_DuelInterface, OnClickPauseBtn, OnClickWatchingArea)

private:
    void FindMissingParts();
    void UseComboCounter(const std::string& path, SceneObject* original);
    UIUnit_InGameMessage* MessageLine(ids::Priority priority) const;

    // The combo counters that have been made, by their template's path.
    std::map<std::string, Ref<SceneObject>> m_comboObjects;
    bool m_isMySideLeft = true;
};
