#include "battle/combat/skills/ISkillFrameUpdater.h"

#include "battle/combat/skills/SkillBaseInfoMemento.h"

void ISkillFrameUpdater::Save(SkillBaseInfoMemento& memento) const
{
    memento.isStartedAnimation = IsStartedAnimation;
}

void ISkillFrameUpdater::Restore(const SkillBaseInfoMemento& memento)
{
    IsStartedAnimation = memento.isStartedAnimation;
}
