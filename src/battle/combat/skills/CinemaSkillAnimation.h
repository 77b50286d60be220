#pragma once
#include "battle/combat/skills/ISkillFrameUpdater.h"

// The time source of a skill without a clip. It counts a fixed duration on the game clock, and leaves it to the skill
// to end itself.
class CinemaSkillAnimation : public ISkillFrameUpdater {
public:
    // With a negative or tiny duration the time is always 1.
    explicit CinemaSkillAnimation(float animationTime) : m_animationTime(animationTime) {}

    float totalFrame() const override;
    float Length() const override;
    float CurrentTime() const override;

    // Returns the time from before this frame's step.
    float UpdateAnimation() override;

    void CheckAnimationEnd() override;

    void Pause() override { m_isPause = true; }

    void Resume() override { m_isPause = false; }

    void Reset() override;
    void Save(SkillBaseInfoMemento& memento) const override;
    void Restore(const SkillBaseInfoMemento& memento) override;

private:
    float m_animationTime;            // seconds
    float m_currentAnimationTime = 0; // seconds
    bool m_isPause = false;
};
