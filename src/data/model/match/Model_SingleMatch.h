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
    // Expected picks count as made.
    bool UpdateMyEntrySlot(const CharacterData::Character& character, int32_t& slot) const;

    // Remembers what the player has asked for until the server has confirmed it, so that quick taps don't meet in one
    // slot. A null card empties the slot, which counts from 1.
    void ExpectPick(CharacterData::CardPtr card, int32_t slot) { m_expectedPicks.at(slot - 1) = std::move(card); }

    void ForgetExpectedPicks() { m_expectedPicks = {}; }

    // Forgets the expected picks that the player's record now has.
    void ForgetConfirmedPicks();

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

private:
    // The picks as they will be once the server has confirmed all that was asked for.
    CharacterData::CardList ExpectedPicks() const;
    bool CanAfford(const CharacterData::Character& character) const;

    // Is empty for a slot whose pick is confirmed.
    std::array<std::optional<CharacterData::CardPtr>, EntrySlotCount> m_expectedPicks;
};
