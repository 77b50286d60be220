#pragma once
#include "data/model/cosmetics/LobbyCosmetics.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

struct LobbyFighterInfo;

// Keeps the lobby fighters, backgrounds, voices and music that the account owns, and those that are applied.
class LobbyFighterManager {
public:
    // Builds the lists from their tables, when the player enters the game.
    static void Initialize();

    // Takes what the account owns and what it has equipped.
    static void UpdateData(std::span<const LobbyFighterInfo> infos);

    // Returns the path of the applied music, or an empty string when none is applied.
    static std::string LobbyBGM();

    // These are true until a server has reported the index as owned.
    static bool IsFirstAcquireLobbyFighter(int32_t index);
    static bool IsFirstAcquireLobbyFighterBg(int32_t index);
    static bool IsFirstAcquireLobbyFighterVoice(int32_t index);
    static bool IsFirstAcquireLobbyBGM(int32_t index);

    static inline std::vector<std::shared_ptr<LobbyFighterData>> LobbyFighterDataList;
    static inline std::vector<std::shared_ptr<LobbyFighterBGData>> LobbyFighterBGDataList;
    static inline std::vector<std::shared_ptr<LobbyFighterVoiceData>> LobbyFighterVoiceDataList;
    static inline std::vector<std::shared_ptr<LobbyBGMData>> LobbyBGMDataList;
};
