#pragma once
#include "app/messages/Telegram.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "engine/math/Math.h"

// Charges a skill while its button is held. On release, or when the longest charge has been kept for too long, it casts
// the charging step that was reached.
class SkillEffectInputKeyHoldLinkedSkill : public SkillEffectBase {
public:
    static constexpr Vec3 LinkedButtonScale{0.85f, 0.85f, 1};

    void Initialize(float animationFrame) override;
    void JoinSkill(Skill& skill) override;
    void Reset() override;
    void StartEffect() override;
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect(float animationTime) override;
    void EndEffect() override;
    void EndEffectEmpty() override;
    void DeSerialize() override;

    // The seconds for which the skill has been charging.
    float HoldTime() const { return m_timeline.floatVariable; }

    // Returns the step that a release would cast now, or null.
    Skill* SkillForHoldTime() const;

    // Runs from 0 to 1 over all charging levels of the move.
    float ChargeProgress() const;

    // Lets the key count as held without a button, until the effect ends. Nothing calls this yet.
    void SetHoldState(bool isHeld) { m_holdState = isHeld; }

    FIELDS_OF(SkillEffectInputKeyHoldLinkedSkill, SkillEffectBase)

private:
    // The timeline's general variables hold these: the start has been crossed, the effect has cast its step, and the
    // skill's button was down at the start.
    bool HasStarted() const { return m_timeline.intVariable != 0; }

    bool IsCasting() const { return m_timeline.boolVariable; }

    bool RemembersButton() const { return m_timeline.bool2Variable; }

    UIActionButton* RememberedButton() const;
    void LetGoOfButton();
    bool MustCancel() const;
    bool KeepsCharging() const;
    void CheckCasting();
    void ShowCharge();
    void ShowProgress(float progress) const;
    void HideCharge();

    // The HUD's button. A synchronised duel asks the fighter's input controller instead.
    Ref<UIActionButton> m_actionButton;

    std::string m_fullChargeEffectPath;
    bool m_isEffectOnce = false;
    bool m_isChargeShown = false;
    bool m_holdState = false;
};
