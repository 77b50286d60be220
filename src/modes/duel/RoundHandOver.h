#pragma once
#include "battle/netcode/snapshots/GameState.h"

// Makes both clients start a round from the same state. Between two rounds the fighters go on outside the sync, for as
// long as each client's own presentation lasts, so whatever happens to them there has to be taken back.
class RoundHandOver {
public:
    // Copies the state of both active fighters.
    void Save();

    // Takes over the hit points, rage and guard points that a saved fighter has now.
    void KeepPointsOf(const Character& fighter);

    // Gives the saved fighters back what they take from round to round: hit points, rage, guard points and cool times.
    void RestorePoints() const;

    // Gives them back everything, and forgets them.
    void RestoreAll();

private:
    struct SavedFighter {
        Ref<Character> fighter;
        SyncSimulation::ActorGameState state;
    };

    std::vector<SavedFighter> m_saved;
};
