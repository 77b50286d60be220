#pragma once
#include "engine/base/Assert.h"
#include "engine/base/Log.h"

struct Telegram;

// One state of an owner of type T. All owners share the same state object, so keep an owner's data in the owner.
template <class T>
class StateBase {
public:
    virtual ~StateBase() = default;

    // Runs once when an owner comes into the state. It may change to another state at once.
    virtual void Enter(T&) {}

    // Runs in each update of the owner's machine while the state is current. For fighters that is each simulated frame.
    virtual void Update(T&) {}

    // Runs once when the owner leaves the state, and takes back what Enter did. It must not change the state. A
    // rollback changes states without Enter and Exit, since it restores what they did.
    virtual void Exit(T&) {}

    // Runs for each message to the owner, at any time. Returns true when the state has handled the message.
    virtual bool OnMessage(T&, const Telegram&) { return false; }
};

// Runs the current state of its owner. An optional global state runs alongside, and gets each update and message first.
// The machine doesn't own its states.
//
// Use it where many owners go through the same states, as fighters and pets do. For the phases of a single owner there
// is Phases.h.
template <class T>
class StateMachine {
public:
    explicit StateMachine(T& owner) : m_owner(owner) {}

    // Sets the states without calling Enter. Either state may be null.
    void Initialize(StateBase<T>* start, StateBase<T>* global)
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

    // Exits the current state and enters `newState`, both before returning. Does nothing when `newState` is already
    // current. For null, logs an error and keeps the current state.
    void ChangeState(StateBase<T>* newState)
    {
        if (!newState)
            return Log::Error("A state machine was given no state to change to");
        if (newState == CurrentState)
            return;
        PreviousState = CurrentState;
        if (CurrentState)
            CurrentState->Exit(m_owner);
        ASSERT(CurrentState == PreviousState, "a state's Exit changed the state, and that one would never be left");
        CurrentState = newState;
        newState->Enter(m_owner);
    }

    // Changes the state without calling Exit or Enter, as a rollback needs.
    void ChangeStateEmptyProcess(StateBase<T>* newState)
    {
        if (newState == CurrentState)
            return;
        PreviousState = CurrentState;
        CurrentState = newState;
    }

    // Offers the message to the global state and, unless that handles it, to the current state. Returns whether either
    // handled it.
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
