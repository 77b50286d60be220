#include "battle/entities/abilities/AbilityBase.h"

#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/fighter/Character.h"
#include "core/time/SyncClock.h"

void AbilityBase::Initialize(Character* owner, OptionalCondition activeCondition, OptionalCondition deactiveCondition)
{
    ID = owner && owner->AbilityManager ? owner->AbilityManager->GetID() : 0;
    Owner = owner;
    ActiveCondition = activeCondition;
    DeactiveCondition = deactiveCondition;
    DeactiveCallback = nullptr;
    m_state = AbilityMemento{.activeFrame = SyncClock::current->m_currentFrame};
}

void AbilityBase::Deactive()
{
    if (std::exchange(m_state.isActive, false) && DeactiveCallback)
        DeactiveCallback();
}

bool AbilityBase::CheckActiveCondition() const
{
    return ActiveCondition && ActiveCondition->CheckCondition(Owner);
}

bool AbilityBase::CheckDeactiveCondition() const
{
    if (DeactiveCondition && DeactiveCondition->CheckCondition(Owner))
        return true;
    return IsDeadDeactive() && Owner && Owner->IsBeaten();
}

void AbilityBase::RestoreAndSwitch()
{
    const bool wasActive = IsActive();
    RestoreStates();
    if (IsActive() == wasActive)
        return;
    if (IsActive())
        Active();
    else
        Deactive();
}
