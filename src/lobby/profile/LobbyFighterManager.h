#pragma once
#include "data/model/cosmetics/LobbyCosmetics.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

class SpineManager;
struct LobbyFighterInfo;

// Keeps the lobby fighters, backgrounds, voices and music that the account owns, and those that are applied.
class LobbyFighterManager {
public:
    using Fighter = std::shared_ptr<LobbyFighterData>;
    using Background = std::shared_ptr<LobbyFighterBGData>;
    using Voice = std::shared_ptr<LobbyFighterVoiceData>;
    using Music = std::shared_ptr<LobbyBGMData>;

    // Empties the lists. Those of backgrounds and voices begin with the entry that stands for none.
    static void Initialize();

    // Applies the default of each kind.
    static void SetDefaultData();

    // Takes what the account owns and what it has equipped. Entries are never removed, and an empty list changes
    // nothing.
    static void UpdateData(std::span<const LobbyFighterInfo> infos);

    // Puts a fighter and a background on display. Either may be null.
    static void Show(SpineManager& display, const LobbyFighterData* fighter, const LobbyFighterBGData* background);

    // The default of a kind is the first entry of its list, or null.
    static Fighter DefaultLobbyFighterData();
    static Background DefaultLobbyFighterBGData();
    static Voice DefaultLobbyFighterVoiceData();
    static Music DefaultLobbyBGMData();

    // Returns the path of the applied music, or an empty string when none is applied.
    static std::string LobbyBGM();

    // These are true until a server has reported the index as owned.
    static bool IsFirstAcquireLobbyFighter(int32_t index);
    static bool IsFirstAcquireLobbyFighterBg(int32_t index);
    static bool IsFirstAcquireLobbyFighterVoice(int32_t index);
    static bool IsFirstAcquireLobbyBGM(int32_t index);

    // Nothing calls these yet.

    // These return the default when the account has no such entry.
    static Fighter GetLobbyFighterData(int32_t index, int32_t no);
    static Background GetLobbyFighterBGData(int32_t index, int32_t no);
    static Voice GetLobbyFighterVoiceData(int32_t index, int32_t no);
    static Music GetLobbyBGMData(int32_t index, int32_t no);

    static void SetLobbyFighterData(Fighter fighter) { ApplyLobbyFighterData = std::move(fighter); }

    static void SetLobbyFighterBGData(Background background) { ApplyLobbyFighterBGData = std::move(background); }

    static void SetLobbyFighterVoiceData(Voice voice) { ApplyLobbyFighterVoiceData = std::move(voice); }

    static void SetLobbyBGMData(Music music) { ApplyLobbyBGMData = std::move(music); }

    static inline std::vector<Fighter> LobbyFighterDataList;
    static inline std::vector<Background> LobbyFighterBGDataList;
    static inline std::vector<Voice> LobbyFighterVoiceDataList;
    static inline std::vector<Music> LobbyBGMDataList;

    // Each of these may be null.
    static inline Fighter ApplyLobbyFighterData;
    static inline Background ApplyLobbyFighterBGData;
    static inline Voice ApplyLobbyFighterVoiceData;
    static inline Music ApplyLobbyBGMData;
};
