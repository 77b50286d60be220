#pragma once
#include "data/model/match/MatchLobbyModel.h"

// The state of the single-match lobby, where the player picks three fighters against one opponent.
class Model_SingleMatch : public MatchLobbyModel {
public:
    explicit Model_SingleMatch(MatchUserPtr otherUserData) : OtherUserData(std::move(otherUserData)) {}

    // Creates MyMatchData from the account and the season.
    void MakeDuelMatchData();

    bool IsEntrySlotFull() const;
    bool CheckMyEntryCharacter(int32_t characterCardIndex) const;

    // Finds the slot, from 1 on, for a fighter that the player taps: the one that it stands in, or else the first free
    // one. Returns false, with slot 0, when none is free or the fighter is too tired. The caller moves the card.
    bool UpdateMyEntrySlot(const CharacterData::Character& character, int32_t& slot) const;

    // Gives the alternate look to each fighter on the right that the left side has picked too.
    void UpdateCharacterPresetIndex(bool isMyPosLeft);

    // Makes these slots the player's Duel deck. Does nothing for null.
    void MakeTeamDeck(CharacterData::CardSlots characters);

    void SetGameReady(bool gameReady) { IsReady = gameReady; }

    // Releases and drops MyMatchData.
    void MatchingClear();

    MatchUserPtr OtherUserData;

    // True when the player has confirmed the picks.
    bool IsReady = false;
};
