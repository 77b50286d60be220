#pragma once
#include "data/model/account/User.h"
#include "data/model/fighters/Cards.h"

#include <string_view>

namespace DBData {
struct TeamDeck;
}

namespace GameData {
// Another player in a match, or a side of a practice bout or a replay, with the cards and decks that it brings.
class OtherUser : public DBData::User {
public:
    // Appends a new card, even when an equal one is there. An index below 1 adds nothing.
    void AddCharacterCard(int32_t characterCardIndex, std::string ownerAccountID, bool autoGuard, int32_t revision);

    // Fills the deck of the record's type with cards that were added before, and creates the deck if needed.
    void AddTeamDeck(const DBData::TeamDeck& teamDeckDB);

    // Returns null when the user has no deck of that type.
    CharacterData::DeckPtr GetTeamDeck(TeamDeckType type) const;

    // Returns null when there is no such card. The owner's letter case doesn't matter.
    CharacterData::CardPtr GetCharacterCard(int32_t characterCardIndex, std::string_view ownerID) const;

    // The list of a match participant has null for each slot without a pick.
    const CharacterData::CardList& CharacterIter() const { return m_characterList; }

    int32_t m_accountLv = 0;
    int32_t m_accountExp = 0;
    int32_t m_battlePower = 0;
    CharacterData::CardList m_characterList;
    std::vector<CharacterData::DeckPtr> m_teamDeckList;
};
} // namespace GameData
