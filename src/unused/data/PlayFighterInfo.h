#pragma once
#include "data/model/fighters/Cards.h"
#include "engine/base/Fields.h"

#include <span>

class Team;

// Lists the fighters of one play, also in the request that ends a friendly match. Missing teams, fighters and cards are
// skipped.
struct PlayFighterInfo {
    struct FighterInfo {
        FighterInfo() = default;
        explicit FighterInfo(const CharacterData::Character& card);

        int32_t characterIndex = 0;
        int32_t characterLevel = 0;
        int32_t characterPower = 0;
        int32_t awakenLevel = 0;
        FIELDS(FighterInfo, characterIndex, characterLevel, characterPower, awakenLevel)
    };

    PlayFighterInfo() = default;
    explicit PlayFighterInfo(const Team* team);
    explicit PlayFighterInfo(std::span<const Team* const> teams);

    explicit PlayFighterInfo(const CharacterData::Character* card) { AddCharacter(card); }

    explicit PlayFighterInfo(const CharacterData::TeamDeck& deck) { AddTeamDeck(deck); }

    void AddTeam(const Team* team);
    void AddCharacter(const CharacterData::Character* card);
    void AddTeamDeck(const CharacterData::TeamDeck& deck);

    std::vector<FighterInfo> characterList;
    FIELDS(PlayFighterInfo, characterList)
};
