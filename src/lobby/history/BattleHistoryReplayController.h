#pragma once
#include "data/model/profile/BattleHistoryData.h"
#include "engine/scene/Component.h"

#include <memory>
#include <optional>

namespace engine {
struct HttpCall;
}

// Fetches the replay of a past battle and enters the duel scene to play it. A download belongs to the lobby screen
// that asked for it, and ends when the player leaves that.
class BattleHistoryReplayController : public Component {
public:
    // Does nothing while a download is under way. Every failure is told with a notice, and changes nothing else.
    static void OnEnterBattleHistoryReplay(const GameData::BattleHistoryData& data);

    // Returns the file's place below the replays' address, or nothing when its name is not a plain file name.
    static std::optional<std::string> PathOf(const GameData::BattleHistoryData& data);

    void OnFrame() override;
    void OnDestroyed() override { EndDownload(); }

private:
    void EndDownload();

    std::optional<GameData::BattleHistoryData> m_battle;

    // Null between downloads.
    std::shared_ptr<engine::HttpCall> m_download;
};
