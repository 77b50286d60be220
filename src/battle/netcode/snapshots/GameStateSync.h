#pragma once
#include "battle/netcode/snapshots/GameState.h"
#include "core/patterns/ComponentSingleton.h"

namespace SyncSimulation {
// Keeps the battle's state of every frame to which the netcode may still roll back.
class GameStateSync : public ComponentSingleton<GameStateSync> {
public:
    // Begins a round's recording, and forgets all frames. `p1` is the local fighter. The wall may be null.
    void StartRecord(Character* p1, Character* p2, MovingWallCenterPosition* wall);

    void StopRecord();

    // Saves the frame, unless it is 0, recording is off, or the opponent's real inputs are already past it.
    void Record(int32_t frame);

    // Takes the place of the frame that lies MaxPrediction + 1 before it.
    void SaveCurrentGameState(int32_t frame);

    // Returns null when the frame isn't held. Nothing is held while recording is off.
    const GameState* StateOf(int32_t frame) const;

    bool HasFrame(int32_t frame) const { return StateOf(frame); }

    // Restores the frame, which the service must have made current. Does nothing when the frame isn't held.
    void SeekFrame(int32_t frame);

    void Release();

private:
    bool enableRecord = false;
    RecordedObjects m_recorded;

    // A frame lies in the slot of its number modulo the number of slots.
    std::vector<GameState> m_frame;
};
} // namespace SyncSimulation
