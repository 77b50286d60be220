#pragma once

namespace GameData {
struct BattleHistoryData;
}

// Fetches the replay of a past battle, and plays it in the duel scene.
class BattleHistoryReplayController {
public:
    // The busy indicator shows until the file has arrived, and the replay begins only if the player is still in the
    // same scene. When it can't be fetched or played, a notice says so and the scene stays.
    static void OnEnterBattleHistoryReplay(const GameData::BattleHistoryData& data);
};
