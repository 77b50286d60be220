#pragma once
// Only AutoReplaySystem uses this.

struct Telegram;

// A state that knows by itself what it acts on. States that are shared among owners derive from StateBase instead.
class SimpleStateBase {
public:
    virtual ~SimpleStateBase() = default;

    // Runs once when the machine comes into the state.
    virtual void Enter() {}

    // Runs in each update of the machine while the state is current.
    virtual void Update() {}

    // Runs once when the machine leaves the state.
    virtual void Exit() {}

    // Returns true when the state has consumed the telegram.
    virtual bool OnMessage(const Telegram&) { return false; }
};

// Runs a current state, and beside it an optional global one, which gets each update and telegram first. The machine
// doesn't own its states.
//
// Use it for a single owner. Where many go through the same states, as fighters do, take a StateMachine.
class SimpleStateMachine {
public:
    // Sets the states without entering them. Nothing calls this yet.
    void Initialize(SimpleStateBase* start, SimpleStateBase* global);

    void Update();

    // Does nothing for null, or for the state that is there already.
    void ChangeState(SimpleStateBase* newState);

    // Returns true when a state has consumed the telegram.
    bool HandleMessage(const Telegram& telegram);

    // Does nothing for null, or for the state that is there already. Nothing calls this yet.
    void ChangeStateGlobal(SimpleStateBase* newState);

    // Nothing calls these yet.
    void RevertToPreviousState() { ChangeState(PreviousState); }

    SimpleStateBase* Previous() const { return PreviousState; }

    SimpleStateBase* CurrentState = nullptr;
    SimpleStateBase* PreviousState = nullptr;
    SimpleStateBase* GlobalState = nullptr;
};
