#include "battle/netcode/replay/AutoReplaySystem.h"

#include "app/messages/Telegram.h"

namespace AutoReplaySystem {
void ReplayStateMachine::HandleMessage(const Telegram& telegram)
{
    m_machine.HandleMessage(telegram);
    if (m_states[m_currentIndex]->IsDirty())
        MoveNextState();
}

void ReplayStateMachine::MoveNextState()
{
    m_currentIndex = (m_currentIndex + 1) % m_states.size();
    m_machine.ChangeState(m_states[m_currentIndex].get());
}

void AutoReplaySystem::Update(float deltaSeconds)
{
    const std::shared_ptr<ReplayStateMachine> machine = m_replayMachine;
    if (!machine)
        return;
    m_elapsedTime += deltaSeconds;
    if (m_elapsedTime < UpdateInterval)
        return;
    m_elapsedTime -= UpdateInterval;
    machine->Update();
    HandleMessage(Telegram(0, 0, TelegramMessage::UI::AutoReplayHeartBeat));
}

void AutoReplaySystem::HandleMessage(const Telegram& telegram)
{
    if (const std::shared_ptr<ReplayStateMachine> machine = m_replayMachine)
        machine->HandleMessage(telegram);
}

// --- Nothing calls these yet ---

bool AutoReplayState::OnMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::AutoReplayHeartBeat)
        CallNextStep();
    return SimpleStateBase::OnMessage(telegram);
}

void AutoReplayState::CallNextStep()
{
    if (!IsStepEnd())
        return;
    NextStep();
    m_isDirty = true;
}

ReplayStateMachine::ReplayStateMachine(std::unique_ptr<AutoReplayState> start, SimpleStateBase* global)
{
    m_machine.Initialize(start.get(), global);
    Add(std::move(start));
}

ReplayStateMachine& ReplayStateMachine::Add(std::unique_ptr<AutoReplayState> state)
{
    m_states.push_back(std::move(state));
    return *this;
}
} // namespace AutoReplaySystem
