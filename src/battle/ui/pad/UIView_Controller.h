#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"
#include "battle/ui/input/UIJoystick.h"
#include "battle/ui/pad/UIUnit_LinkSkillProgress.h"
#include "battle/ui/pad/UIUnit_SkillButton.h"
#include "core/ids.h"
#include "core/ids/fighters.h"
#include "data/model/account/StorageData.h"
#include "engine/system/Input.h"

#include <functional>
#include <span>

class Character;
class ControlSettingableButton;

// The pad on the screen, with its stick and its action buttons. It decides which skill sits on which button and shows
// what can be used; the fighter's input controller reads the presses. Any of its parts may be missing.
class UIView_Controller : public UIBase, public IHandleMessage {
public:
    void Initialize() override;

    // The fighter that the pad drives, or null.
    const Character* Owner() const;

    // Binds every button to this fighter, until the next call.
    void SetSkillButtonData(const Character* character);

    // Leaves the button hidden when the fighter has no skill in that slot.
    void SetSkillData(UIUnit_SkillButton* button, const Character* character, SkillSlotType slotType);

    // Ends the outside cooldown of the guard and roll buttons, and enables them.
    void ButtonClearData();

    // Hides the guard and roll buttons that the fighter's options lock.
    void SetLockState(const Character* character);

    // These return null when the pad lacks that button.
    UIUnit_SkillButton* GetSkillButton(int32_t index) const;
    UIUnit_SkillButton* GetSkillButton(SkillSlotType slotType) const;
    UIUnit_SkillButton* GetSkillButton(AnimationState state) const;
    UIActionButton* ComboActionButton() const;
    UIActionButton* GuardActionButton() const;

    // A disabled button is greyed. Only during the tutorial does it also ignore presses.
    void EnableComboButton(bool enable);
    void EnableGuardButton(bool enable);
    void EnableRollButton(bool enable);
    void EnableActiveSkillButtons(bool enable);

    void EnableFinishSkillButton(bool enable) { EnableSlot(SkillSlotType::FinishSKill, enable); }

    void EnableUltimateSkillButton(bool enable) { EnableSlot(SkillSlotType::UltimateSkill, enable); }

    void EnableEscapeButton(bool enable) { EnableSlot(SkillSlotType::EscapeSkill, enable); }

    void EnableMaxModeButton(bool enable) { EnableSlot(SkillSlotType::MaxModeSkill, enable); }

    void AllCheckCoolTime();
    void AllCheckRagePoint();

    // Releases the buttons of all slots.
    void InitializeSlotButton();

    void ShowDerivedSkillProgress(bool isShow);
    void ShowChargingSkillProgress(bool isShow);
    void SetDerivedSkillProgress(float normalizeTime);
    void SetChargingSkillProgress(float normalizeTime);

    // Plays the pad's entrance.
    void PlayTweenAnimation();

    // Asks the server for the player's own layout, once for each duel. Until it has come, and if it never does, the
    // controls have their standard layout.
    void LoadStorageSetting();

    // Places the controls by the layout that has been loaded, and hides the guard button while auto guard is on. Call
    // it when the pad is shown.
    void UpdateStorageSetting();
    void RecvStorageSetting(const GameData::StorageData& storageData);

    void HandleMessage(const Telegram& telegram) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Nothing calls these yet.

    // Returns null when the pad lacks that button.
    const Skill* GetSkill(SkillSlotType slotType) const;

    // Tells whether the button is shown and stands for this state.
    static bool CheckSkillUse(const UIUnit_SkillButton* skillBtn, AnimationState state);

    void SetButtonDisable(AnimationState state, bool isDisable);

    // Despite its name, true shows the buttons and false hides them.
    void HideAllSkillButton(bool bShow);
    void SetVisibleGuardButton(bool visible);
    void SetShowSpecialSkillButton(bool bShow);

    // Casts the finish skill directly, past the input controller.
    void ClickFinishButton();

    // Lets a key press and release the button of a slot. Call it in every frame.
    void ClickCardSlotButton(SkillSlotType type, Key keyCode);

    // While the trigger is pressed, the key calls `triggerPressedCallback` instead of pressing the button. Releasing
    // the key calls `triggerNotPressedCallback`.
    void ClickCardSlotButtonWithTrigger(SkillSlotType type, Key keyCode, bool isPressedTrigger,
                                        const std::function<void()>& triggerPressedCallback,
                                        const std::function<void()>& triggerNotPressedCallback);

    // These make controls ignore the pointer without changing their look.
    void LockButton() { LockButtonIgnoreList({}); }

    void LockButtonIgnoreList(std::span<const AnimationState> ignoreList);

    // The last argument of HideAllSkillButton.
    bool StateHideAllSkillButton = true;

    // The button of a slot stands at the slot's number minus 1. Entries may be null.
    std::vector<Ref<UIUnit_SkillButton>> m_skillButtons;
    Ref<UIUnit_SkillButton> m_comboButton;
    Ref<UIUnit_SkillButton> m_guardButton;
    Ref<UIUnit_SkillButton> m_rollButton;
    Ref<UIJoystick> m_joystick;
    Ref<UIUnit_LinkSkillProgress> m_unitDerivedSkillProgress;
    Ref<UIUnit_LinkSkillProgress> m_unitChargingSkillProgress;

    // A stored layout places the controls against these two corners.
    Ref<RectTransform> m_rectBottomLeft;
    Ref<RectTransform> m_rectBottomRight;
    Ref<Tween> m_tweenPlayer;
    FIELDS_OF(UIView_Controller, UIBase, m_skillButtons, m_comboButton, m_guardButton, m_rollButton, m_joystick,
              m_unitDerivedSkillProgress, m_unitChargingSkillProgress, m_rectBottomLeft, m_rectBottomRight,
              m_tweenPlayer)

private:
    std::array<UIUnit_SkillButton*, 3> BasicButtons() const { return {m_comboButton, m_guardButton, m_rollButton}; }

    void EnableSlot(SkillSlotType slotType, bool enable);
    UIUnit_SkillButton* ButtonAddressedBy(const Telegram& telegram) const;
    void OnLinkSkillMessage(const Telegram& telegram);
    void OnFocusLost();

    Ref<const Character> m_owner;
    std::vector<Ref<ControlSettingableButton>> m_controlSettingButtons;

    // Has no data until the server has answered.
    GameData::StorageData m_storedLayout;
};
