#pragma once
#include "core/ids.h"
#include "data/model/fighters/Cards.h"

#include <array>
#include <string>

namespace DBData {
struct TeamDeck;
}

namespace CharacterData {
// A line-up of fighter cards in fighting order. Create it with std::make_shared, or its cards can't link back to it.
class TeamDeck : public std::enable_shared_from_this<TeamDeck> {
public:
    static constexpr int32_t MaxSlotCount = 3;

    // Copies as many cards as fit into slots of its own and refreshes their stats. The cards are not linked yet.
    explicit TeamDeck(TeamDeckType type, const CardList& cards = {}) : TeamDeck(type, MaxSlotCount, cards) {}

    TeamDeck(TeamDeckType type, int32_t maxSlot, const CardList& cards);

    TeamDeckType Type() const { return m_type; }

    // Returns the slots themselves, never null.
    const CardSlots& Cards() const { return m_cards; }

    // Empty slots are included.
    const CardList& Iter() const { return *m_cards; }

    // Returns the chosen leader, or else the card in slot 0.
    CardPtr Leader() const { return m_leader ? m_leader : GetCard(0); }

    // Counts the slots, also the empty ones.
    int32_t CardCount() const { return static_cast<int32_t>(m_cards->size()); }

    // Returns null for a slot that is empty or doesn't exist.
    CardPtr GetCard(int32_t slot) const;

    // Returns the fighter in a slot: 0 when the slot is empty, -1 when it is outside MaxSlotCount.
    int32_t GetCharacterCardIndex(int32_t slot) const;

    // Returns the first slot that holds the fighter, or -1.
    int32_t GetCharacterDeckIndex(int32_t characterIndex) const;

    bool ContainCharacterIndex(int32_t characterIndex) const { return GetCharacterDeckIndex(characterIndex) != -1; }

    // Returns the fighter of each slot, 0 for an empty one.
    std::array<int32_t, MaxSlotCount> GetCharacterIndexsToArray() const;

    // Unlinks the slot's old card and links the new one, which may be null. With `isReset`, RefreshStats follows. Does
    // nothing for a slot that doesn't exist.
    void SetCard(int32_t slot, CardPtr card, bool isReset);

    // Empties all slots. The cards keep their links.
    void SetEmpty();

    // Takes over `cards` as the slots, shared with the caller, and links them. With null only the type changes.
    void UpdateData(TeamDeckType type, CardSlots cards);

    // Links all cards to this deck.
    void RefreshTeamDeckData();

    // Sets the stats of all cards back to those without mastery and jewel bonuses.
    void RefreshStats();

    // Nothing calls these yet.

    // Counts the filled slots.
    int32_t GetCount() const;

    bool IsEmpty() const { return GetCount() == 0; }

    float TeamPower() const;

    // Returns -1 when all slots are filled.
    int32_t FindEmptySlot() const;

    // Returns the same as GetCharacterIndexsToArray.
    std::vector<int32_t> GetCardIndexs() const;

    // Returns a list of one record, which holds the type and the fighters.
    std::vector<DBData::TeamDeck> GetDBTeamDeck() const;

    // Empties the fighter's slot, and tells whether there was one.
    bool RemoveContainCharacter(int32_t characterIndex);

    // Unlinks all cards. They stay in their slots.
    void RemoveCards();

    void SetLeader(CardPtr leader) { m_leader = std::move(leader); }

    bool IsLeaderEmpty() const { return !Leader(); }

    // A deck has no stats of its own.
    void RefreshOwnStats() {}

private:
    TeamDeckType m_type;
    CardSlots m_cards;
    CardPtr m_leader;
};
} // namespace CharacterData

namespace DBData {
// A deck in the flat form in which the server keeps it.
struct TeamDeck {
    // Returns the shared placeholder, whose type is None. Nothing calls this yet.
    static TeamDeck& DefaultTeamDeckInfo();

    TeamDeckType m_deckType{};

    // The fighter of each slot, 0 for an empty one.
    std::vector<int32_t> m_characterCardIndexs = std::vector<int32_t>(CharacterData::TeamDeck::MaxSlotCount);

    // The owner of each slot's card. Without it OtherUser::AddTeamDeck leaves the slot empty; MyInfo doesn't need it.
    std::vector<std::string> m_characterOwnerID = std::vector<std::string>(CharacterData::TeamDeck::MaxSlotCount);

    std::string m_teamDeckName;
    int32_t m_teamRelationIndex = 0;
    int32_t m_groupGrowthIndex = 0;
};
} // namespace DBData
