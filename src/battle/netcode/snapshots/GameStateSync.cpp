#include "battle/netcode/snapshots/GameStateSync.h"

#include "battle/entities/fighter/Character.h"
#include "battle/entities/stage/MovingWallCenterPosition.h"
#include "battle/netcode/loop/NetCodeManager.h"

namespace SyncSimulation {
void GameStateSync::StartRecord(Character* p1, Character* p2, MovingWallCenterPosition* wall)
{
    // More projectiles than this are rarely in the air together.
    constexpr size_t projectileRoom = 64;
    enableRecord = true;
    m_recorded = {p1, p2, wall};
    m_frame.resize(NetCodeManager::GetService()->MaxPrediction + 1);
    for (GameState& slot : m_frame) {
        slot.saveFrame = -1;
        slot.common.activeProjectileID.reserve(projectileRoom);
    }
}

void GameStateSync::StopRecord()
{
    enableRecord = false;
    m_recorded = {};
}

void GameStateSync::Record(int32_t frame)
{
    if (frame > 0 && enableRecord && !NetCodeManager::GetService()->IsConfirmFrame())
        SaveCurrentGameState(frame);
}

void GameStateSync::SaveCurrentGameState(int32_t frame)
{
    if (frame >= 0 && m_recorded.p1 && m_recorded.p2)
        m_frame[frame % m_frame.size()].Serialize(m_recorded);
}

const GameState* GameStateSync::StateOf(int32_t frame) const
{
    if (frame < 0 || !m_recorded.p1 || !m_recorded.p2)
        return nullptr;
    const GameState& slot = m_frame[frame % m_frame.size()];
    return slot.saveFrame == frame ? &slot : nullptr;
}

void GameStateSync::SeekFrame(int32_t frame)
{
    const GameState* state = StateOf(frame);
    if (!state)
        return;
    state->DeSerialize(m_recorded);

    // The later frames never happened.
    for (GameState& slot : m_frame)
        if (slot.saveFrame > frame)
            slot.saveFrame = -1;
}

void GameStateSync::Release()
{
    StopRecord();
    m_frame.clear();
}
} // namespace SyncSimulation
