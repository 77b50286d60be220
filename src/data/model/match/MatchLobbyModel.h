#pragma once
#include "data/model/match/FatigueChecker.h"
#include "data/model/match/MatchUserData.h"

// What the two match lobbies share: the player's fighters to pick from, and the fatigue that the picks may spend.
class MatchLobbyModel {
public:
    static constexpr int32_t EntrySlotCount = MatchUserData::m_entrySlotCount;

    // Sorts by power, which changes nothing yet: see CharacterComparer::ByPower.
    void SortCharacterList();

    // Tells whether a fighter with these fatigue points can still be picked.
    bool CheckFatigue(int32_t characterFatigue) const { return FatigueChecker.CheckFatigue(characterFatigue); }

    // Charges the current picks to the fatigue budget.
    void UpdateFatigue();

    // The player's own cards.
    CharacterData::CardList CharacterList;

    // The player's own record. While it is null, all tests of the picks answer false and updates do nothing.
    MatchUserPtr MyMatchData;

    ::FatigueChecker FatigueChecker;

protected:
    MatchLobbyModel();

    // Returns null while the player has no record, or a released one.
    CharacterData::CardList* MyPicks() const { return MyMatchData ? MyMatchData->Characters.get() : nullptr; }
};
