#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace CharacterData {
class Character;
}

// Holds the account's fighter cards. Every fighter of the table is a card from sign-in on, and none is ever added or
// removed.
class CharacterCardManager {
public:
    using Card = std::shared_ptr<CharacterData::Character>;

    // Replaces all cards with new ones at the latest revision, in the order of the fighter table.
    void Initialize();

    const std::vector<Card>& characterCardList() const { return m_cCharacterCardList; }

    // The three look-ups are the same, and return null for an unknown fighter.
    Card GetCharacterCard(int32_t index) const;

    Card FindCharacterCard(int32_t index, int32_t /*sequence*/ = 0) const { return GetCharacterCard(index); }

    bool Contains(int32_t index) const { return GetCharacterCard(index) != nullptr; }

    // Returns one slot for each index. The slot of an unknown fighter is null.
    std::vector<Card> GetCharacterCards(std::span<const int32_t> indexes) const;

    // Returns null when there are no cards.
    Card RandomPick() const;

    // Sets the stats of every card back to its growth row's, which drops all mastery and jewel bonuses.
    void RefreshingCharacterCardAll();

    // Tells whether `checkCount` fighters can each pay `cost` fatigue points. The account's pool fills the gaps, in the
    // order of the cards.
    bool CheckFatigue(int32_t cost, int32_t checkCount) const;

    // Nothing calls these yet.

    // Tells whether any card has at least this grade.
    bool ConditionGrade(int32_t targetGrade) const;

    int32_t GetTotalFatigue() const;

    Card GetOwnCharacterCard(int32_t index) const { return GetCharacterCard(index); }

private:
    std::vector<Card> m_cCharacterCardList;
};
