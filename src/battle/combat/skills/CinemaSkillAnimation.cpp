#include "battle/combat/skills/CinemaSkillAnimation.h"

#include "battle/combat/skills/SkillBaseInfoMemento.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"
#include "core/time/ToolsWaits.h"

float CinemaSkillAnimation::totalFrame() const
{
    return Length() * Ombrine::Tools::FrameRate;
}

float CinemaSkillAnimation::Length() const
{
    return std::max(m_animationTime, 0.0f);
}

float CinemaSkillAnimation::CurrentTime() const
{
    return FloatCompare::LessThan(m_animationTime, 0.001f) ? 1 : m_currentAnimationTime / m_animationTime;
}

float CinemaSkillAnimation::UpdateAnimation()
{
    const float time = CurrentTime();
    if (!m_isPause && !FloatCompare::LessThan(m_animationTime, 0.001f))
        m_currentAnimationTime += Time::deltaTime();
    return time;
}

void CinemaSkillAnimation::CheckAnimationEnd()
{
    IsStartedAnimation = FloatCompare::GreaterThan(m_currentAnimationTime, 0);
}

void CinemaSkillAnimation::Reset()
{
    m_currentAnimationTime = 0;
    m_isPause = false;
}

void CinemaSkillAnimation::Save(SkillBaseInfoMemento& memento) const
{
    ISkillFrameUpdater::Save(memento);
    memento.elapsedTime = m_currentAnimationTime;
    memento.isPaused = m_isPause;
}

void CinemaSkillAnimation::Restore(const SkillBaseInfoMemento& memento)
{
    ISkillFrameUpdater::Restore(memento);
    m_currentAnimationTime = memento.elapsedTime;
    m_isPause = memento.isPaused;
}
