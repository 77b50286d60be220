#pragma once
// Only AutoReplayManager uses this, a component that no template has yet.
// Drives unattended friendly duels: a ring of states sends the messages that a player's clicks would send.
#include "app/messages/SimpleStateMachine.h"
#include "core/ids.h"

#include <memory>
#include <vector>

namespace AutoReplaySystem {
// One step of a flow. On a heartbeat at which the step has ended, it does its action and becomes dirty.
class AutoReplayState : public SimpleStateBase {
public:
    void Enter() override { m_isDirty = false; }

    // The flow may move on.
    bool IsDirty() const { return m_isDirty; }

    // Nothing calls these yet.

    bool OnMessage(const Telegram& telegram) override;

    // Does what a heartbeat does.
    void CallNextStep();

protected:
    virtual bool IsStepEnd() const = 0;

    virtual void NextStep() {}

private:
    bool m_isDirty = false;
};

// Runs its states in the order in which they were added, and after the last one the first again.
class ReplayStateMachine {
public:
    // The start state is not entered. The global state may be null, and must outlive the machine.
    // Nothing calls this yet.
    ReplayStateMachine(std::unique_ptr<AutoReplayState> start, SimpleStateBase* global);

    // Nothing calls this yet.
    ReplayStateMachine& Add(std::unique_ptr<AutoReplayState> state);

    void Update() { m_machine.Update(); }

    // Moves on when the telegram has made the current state dirty.
    void HandleMessage(const Telegram& telegram);

    void MoveNextState();

private:
    std::vector<std::unique_ptr<AutoReplayState>> m_states;
    size_t m_currentIndex = 0;
    SimpleStateMachine m_machine;
};

// Gives the running flow its update and its heartbeat twice a second.
class AutoReplaySystem {
public:
    static constexpr float UpdateInterval = 0.5f; // seconds

    // Drops the flow that is running.
    void StartReplay(std::unique_ptr<ReplayStateMachine> machine) { m_replayMachine = std::move(machine); }

    void Update(float deltaSeconds);
    void HandleMessage(const Telegram& telegram);

    void Dispose() { m_replayMachine.reset(); }

private:
    // Shared only with a call under way, whose message may end the flow.
    std::shared_ptr<ReplayStateMachine> m_replayMachine;

    float m_elapsedTime = 0;
};
} // namespace AutoReplaySystem
