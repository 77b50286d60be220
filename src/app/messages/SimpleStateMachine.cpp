#include "app/messages/SimpleStateMachine.h"

static void ReplaceState(SimpleStateBase*& state, SimpleStateBase* newState)
{
    if (state)
        state->Exit();
    state = newState;
    newState->Enter();
}

void SimpleStateMachine::Update()
{
    if (GlobalState)
        GlobalState->Update();
    if (CurrentState)
        CurrentState->Update();
}

void SimpleStateMachine::ChangeState(SimpleStateBase* newState)
{
    if (!newState || newState == CurrentState)
        return;
    PreviousState = CurrentState;
    ReplaceState(CurrentState, newState);
}

bool SimpleStateMachine::HandleMessage(const Telegram& telegram)
{
    if (GlobalState && GlobalState->OnMessage(telegram))
        return true;
    return CurrentState && CurrentState->OnMessage(telegram);
}

// --- Nothing calls these yet ---

void SimpleStateMachine::Initialize(SimpleStateBase* start, SimpleStateBase* global)
{
    PreviousState = start;
    CurrentState = start;
    GlobalState = global;
}

void SimpleStateMachine::ChangeStateGlobal(SimpleStateBase* newState)
{
    if (newState && newState != GlobalState)
        ReplaceState(GlobalState, newState);
}
