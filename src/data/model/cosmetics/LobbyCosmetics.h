#pragma once
#include "data/tables/Fwd.h"
#include "engine/base/Fwd.h"

#include <cstdint>
#include <functional>
#include <string>

// An owned decoration of the lobby: its row, its item number, and its state on the screen where it is chosen.
// Without a row, the index is 0 and all paths are empty.
template <class Row, class... SelectArguments>
struct LobbyCosmetic {
    using SelectAction = std::function<void(int32_t index, int32_t no, SelectArguments...)>;

    LobbyCosmetic(const Row* tableData, int32_t no) : TableData(tableData), No(no) {}

    void SetSelect(bool isSelect) { IsSelect = isSelect; }

    // Nothing calls these yet.
    void SetNo(int32_t no) { No = no; }

    void SetReddot(bool isReddot) { IsReddot = isReddot; }

    void OnActionSelect(SelectAction action) { onActionSelect = std::move(action); }

    const Row* TableData = nullptr;

    // The player's item number. Default items have 0.
    int32_t No = 0;

    bool IsSelect = false;
    bool IsReddot = false;

    // Nothing runs this yet.
    SelectAction onActionSelect;
};

// A decoration that the player may do without. The entry without a row stands for that choice.
template <class Row, class... SelectArguments>
struct OptionalLobbyCosmetic : LobbyCosmetic<Row, SelectArguments...> {
    using LobbyCosmetic<Row, SelectArguments...>::LobbyCosmetic;

    bool IsNotUseData = !this->TableData;
};

// The animated fighter that stands in the lobby.
struct LobbyFighterData : LobbyCosmetic<LobbyFighterProto> {
    using LobbyCosmetic::LobbyCosmetic;

    int32_t Index() const;
    std::string Name() const;
    std::string Thumbnail() const;

    // The groups of the backgrounds and voices that suit this fighter.
    int32_t BGGroup() const;
    int32_t VoiceGroup() const;

    // The path of the skeletal animation, and its two parts.
    std::string FullPath() const;
    std::string AssetName() const;
    std::string BundleName() const;
};

// The picture behind the lobby fighter.
struct LobbyFighterBGData : OptionalLobbyCosmetic<LobbyFighterBGProto> {
    using OptionalLobbyCosmetic::OptionalLobbyCosmetic;

    int32_t Index() const;
    std::string Name() const;
    std::string Thumbnail() const;
    int32_t Group() const;

    // The path of the picture.
    std::string FullPath() const;

    // Tells whether the profile screen offers this entry for the fighter.
    bool IsOfferedFor(const LobbyFighterData& fighter) const { return IsNotUseData || Group() == fighter.BGGroup(); }

    // Nothing calls these yet. They are the two parts of FullPath.
    std::string AssetName() const;
    std::string BundleName() const;
};

// The voice of the lobby fighter. Its select action also receives the source that plays the sample.
struct LobbyFighterVoiceData : OptionalLobbyCosmetic<LobbyFighterVoiceProto, AudioSource*> {
    using OptionalLobbyCosmetic::OptionalLobbyCosmetic;

    int32_t Index() const;
    std::string Name() const;
    std::string Thumbnail() const;
    int32_t Group() const;
    std::string VoicePath() const;

    // Tells whether the profile screen offers this entry for the fighter.
    bool IsOfferedFor(const LobbyFighterData& fighter) const { return IsNotUseData || Group() == fighter.VoiceGroup(); }
};

// The music of the lobby.
struct LobbyBGMData : OptionalLobbyCosmetic<LobbyBGMProto> {
    using OptionalLobbyCosmetic::OptionalLobbyCosmetic;

    int32_t Index() const;
    std::string Name() const;
    std::string Thumbnail() const;
    std::string BGMPath() const;
};
