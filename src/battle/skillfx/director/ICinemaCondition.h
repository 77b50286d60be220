#pragma once

// Says whether a CinemaConditionBase holds its skill. The skill itself asks SkillEffectBase::HoldsLaterEffects.
class ICinemaCondition {
public:
    virtual ~ICinemaCondition() = default;
    virtual bool IsPaused() const = 0;
};
