#pragma once
// The traits that keep the HUD up to date. Each sends one message to the current scene.
#include "battle/entities/traits/Traits.h"

// Sends UIChange_SkillTimer, with the state in dataInt.
class UIUpdateSkillCooltime : public INotifyUISkillCooltime {
public:
    void SetCooltime(int64_t uid, AnimationState state) override;
};

// Sends UIChange_SkillGauge, with the rage points in dataFloat.
class UIUpdateSkillGauge : public INotifyUISkillGauge {
public:
    void SetSkillGauge(int64_t uid, Fixed64 gauge) override;
};

// Sends UIChange_HPBar, with the actor in data.
class UIUpdateHpBar : public INotifyUIChangeHp {
public:
    void ChangeHP(Actor* target) override;
};

// Sends UIChange_DamageText, with target and attacker as arguments, the two amounts as floats and the two flags.
class UIUpdateDamageText : public INotifyUIShowDamageText {
public:
    void ShowDamage(Actor* target, Fixed64 fDamage, bool critical, bool isGuard, int32_t addDamage,
                    Actor* attacker) override;
};
