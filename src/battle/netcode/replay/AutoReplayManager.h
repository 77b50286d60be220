#pragma once
// No template has this component yet.
#include "battle/netcode/replay/AutoReplaySystem.h"
#include "core/ids/netcode.h"
#include "core/patterns/ComponentSingleton.h"

namespace AutoReplaySystem {
using Modes = ids::AutoReplaySystem_Modes;

// Runs the flow of a friendly room's maker or of its guest. The client never starts one by itself.
class AutoReplayManager : public ComponentSingleton<AutoReplayManager> {
public:
    void HandleMessage(const Telegram& telegram) { m_system.HandleMessage(telegram); }

    void OnFrame() override;

    void OnDestroyed() override { m_system.Dispose(); }

    // Replaces the flow that is running. An unknown mode only logs an error. Nothing calls this yet.
    void StartReplay(Modes mode);

    FIELDS_OF(AutoReplayManager, Component)

private:
    AutoReplaySystem m_system;
};
} // namespace AutoReplaySystem
