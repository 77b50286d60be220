#pragma once
#include "engine/Log.h"

struct Telegram;

// One state of a T. All of its kind share the one object, so what differs between them lies in the owner.
template <class T>
class StateBase {
public:
    virtual ~StateBase() = default;

    virtual void Enter(T&) {}

    virtual void Update(T&) {}

    virtual void Exit(T&) {}

    virtual bool OnMessage(T&, const Telegram&) { return false; } // true: dealt with
};

// Runs the state of its owner. A global state may run beside it and gets every message first.
template <class T>
class StateMachine {
public:
    explicit StateMachine(T& owner) : m_owner(owner) {}

    void Initialize(StateBase<T>* start, StateBase<T>* global) // enters neither
    {
        PreviousState = CurrentState = start;
        GlobalState = global;
    }

    void Update()
    {
        if (GlobalState)
            GlobalState->Update(m_owner);
        if (CurrentState)
            CurrentState->Update(m_owner);
    }

    void ChangeState(StateBase<T>* newState)
    {
        if (!newState)
            return Log::Error("A state machine was given no state to change to");
        if (newState == CurrentState)
            return;
        PreviousState = CurrentState;
        if (CurrentState)
            CurrentState->Exit(m_owner);
        CurrentState = newState;
        newState->Enter(m_owner);
    }

    void ChangeStateEmptyProcess(StateBase<T>* newState) // leaves and enters none: for a rollback
    {
        if (newState == CurrentState)
            return;
        PreviousState = CurrentState;
        CurrentState = newState;
    }

    bool HandleMessage(const Telegram& message)
    {
        if (GlobalState && GlobalState->OnMessage(m_owner, message))
            return true;
        return CurrentState && CurrentState->OnMessage(m_owner, message);
    }

    StateBase<T>* CurrentState = nullptr;
    StateBase<T>* PreviousState = nullptr;
    StateBase<T>* GlobalState = nullptr;

private:
    T& m_owner;
};
