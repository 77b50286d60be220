#include "battle/netcode/replay/AutoReplayManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "engine/base/Log.h"
#include "engine/system/Clock.h"

namespace AutoReplaySystem {
REGISTER(AutoReplayManager);

namespace {
bool IsViewOpen(eUIType view)
{
    return UIManager::Instance && UIManager::Instance->IsOpenUI(view);
}

// Waits for the screen of the friendly room.
class MultiDuelOutGame : public AutoReplayState {
    bool IsStepEnd() const override { return IsViewOpen(eUIType::V_ModeMultiDuelFriendly); }
};

// Makes a room once its screen is there.
class MultiDuelReady : public MultiDuelOutGame {
    void NextStep() override
    {
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_CreateDuelModeRoom);
    }
};

// Would invite the last opponent, but never ends by itself.
class MultiDuelInvite : public AutoReplayState {
    bool IsStepEnd() const override { return false; }

    void NextStep() override
    {
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::AutoReplayInviteLastMatch);
    }
};

// Waits for the duel's result.
class MultiDuelInGame : public AutoReplayState {
    bool IsStepEnd() const override { return IsViewOpen(eUIType::V_Result_canvas); }
};

// Clicks on until the duel's scene is left. The guest does so all through the duel.
class MultiDuelResult : public AutoReplayState {
    void Update() override
    {
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIClick_ResultClickNext);
    }

    bool IsStepEnd() const override { return !SceneManager::IsCurrentScene(SceneType::Multi_Duel); }
};

template <class First, class... Others>
std::unique_ptr<ReplayStateMachine> GetMachine()
{
    auto machine = std::make_unique<ReplayStateMachine>(std::make_unique<First>(), nullptr);
    (machine->Add(std::make_unique<Others>()), ...);
    return machine;
}
} // namespace

void AutoReplayManager::OnFrame()
{
    m_system.Update(Clock::Delta());
}

// --- Nothing calls these yet ---

void AutoReplayManager::StartReplay(Modes mode)
{
    switch (mode) {
    case Modes::MultiDuelRoomMaker:
        return m_system.StartReplay(GetMachine<MultiDuelReady, MultiDuelInvite, MultiDuelInGame, MultiDuelResult>());
    case Modes::MultiDuelRoomEnter: return m_system.StartReplay(GetMachine<MultiDuelOutGame, MultiDuelResult>());
    default: return Log::Error("Can't Find target mode in replayDatas");
    }
}
} // namespace AutoReplaySystem
