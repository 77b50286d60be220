#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids.h"
#include "core/ids/fighters.h"
#include "engine/scene/Child.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

class Skill;
class Timer;

// The look of one button of the pad: its skill's icon, its cooldown, and whether it can be used. The combo, guard and
// roll buttons have no skill. The press itself is recorded by the UIActionButton.
class UIUnit_SkillButton : public UIBase, public IHandleMessage, public TapHandler {
public:
    void Initialize() override;

    // Binds the button to a skill and shows it. Null hides it.
    void SetData(const ::Skill* targetSkill);

    // Shows or hides a button that has no skill.
    void SetData(bool isActive);

    // The action that the button stands for.
    AnimationState State() const;
    void SetState(AnimationState state);
    void SetIcon(std::string_view skillIconPath, Vec3 scale);

    void SetOwnAccountID(std::string accountId) { OwnAccountID = std::move(accountId); }

    // Binds the derived button to the skill that a second press casts.
    void SetDerivedSkillButton();

    // With true the derived button takes this one's place.
    void SetToggleDerivedSkillButton(bool value);

    void CheckCoolTime();
    void CheckRagePoint();
    virtual void InnerUpdateState();
    bool IsEndOfCooltime() const;
    float GetRemainCooltime() const; // seconds

    static float GetLongTime(float remainTime, float coolTime) { return std::max(remainTime, coolTime); }

    // Greys the button. During the tutorial it also locks it.
    void SetDisableState(bool isDisable);

    // An outside cooldown disables the button for a timer that is not its skill's. The timer's owner reports the
    // seconds that are left in every step, and 0 at the end.
    void ProcessSkillButtonDisable(const Timer* targetObject, AnimationState animationState, float coolTime);
    void SetCooltimeData(const Timer* targetObject, float coolTime);

    bool HasOutsideCooldown() const { return m_cooltimeTimer; }

    // Ends the outside cooldown and enables the button.
    void ClearData();

    // Switches the flash and the glow off.
    void SetEffects();

    // Gives the feedback of a press.
    void OnPress(bool bPress);

    void HandleMessage(const Telegram& msg) override;

    void OnPointerDown(const PointerEvent&) override { OnPress(true); }

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    // Nothing calls these yet.
    bool IsAisAvailable() const;

    void ShowSkillActiveOn(bool bShow) { SetActive(bShow); }

    Ref<const ::Skill> Skill;
    Ref<const ::Skill> m_derivedSkill01;
    bool IsSwapDerivedSkill = false;
    std::string OwnAccountID;

    SkillSlotType m_skillSlotType = SkillSlotType::None; // the slot whose skill the button casts
    Ref<UIActionButton> m_uiActionButton;
    Ref<UIUnit_SkillButton> m_derivedSkillButton;
    Child<RawImage> m_rawSkill;
    Child<Image> m_imgSkillKind;
    Child<Text> m_lblCoolTime;
    Child<Image> m_rawCoolTime;
    Child<SceneObject> m_objDisableCover;

    // Flashes on a press and when a cooldown ends.
    Child<SceneObject> m_objTouchEffect;

    // Glows while the skill can be cast in max mode.
    Child<SceneObject> m_objFinishEffect;
    FIELDS_OF(UIUnit_SkillButton, UIBase, m_skillSlotType, m_uiActionButton, m_derivedSkillButton, m_rawSkill,
              m_imgSkillKind, m_lblCoolTime, m_rawCoolTime, m_objDisableCover, m_objTouchEffect, m_objFinishEffect)

private:
    void OnLoadCompleted();
    void ShowSkillKind();
    void ShowRemainingCooldown();
    void Flash();

    // Only tells timers apart. It is never followed, because the timer may go before the button does.
    const Timer* m_cooltimeTimer = nullptr;
    float m_disableCooltime = 0; // seconds
    bool m_bIsEnoughRagePoint = false;
    bool m_bIsCoolTime = false;
    bool m_isDisable = false;
};
