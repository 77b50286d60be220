#include "economy/fighters/CharacterCardManager.h"

#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterTable.h"
#include "engine/math/Random.h"

static int32_t FatiguePointsOf(const CharacterCardManager::Card& card)
{
    return card->FatigueData ? card->FatigueData->TotalValue() : 0;
}

void CharacterCardManager::Initialize()
{
    std::vector<Card> cards;
    for (const CharacterProto& row : TableData::CharacterTable::Iter())
        cards.push_back(std::make_shared<CharacterData::Character>(&row));
    m_cCharacterCardList = std::move(cards);
}

CharacterCardManager::Card CharacterCardManager::GetCharacterCard(int32_t index) const
{
    const auto found = std::ranges::find(m_cCharacterCardList, index, &CharacterData::Character::CharacterCardIndex);
    return found == m_cCharacterCardList.end() ? nullptr : *found;
}

std::vector<CharacterCardManager::Card> CharacterCardManager::GetCharacterCards(std::span<const int32_t> indexes) const
{
    std::vector<Card> cards;
    for (int32_t index : indexes)
        cards.push_back(GetCharacterCard(index));
    return cards;
}

CharacterCardManager::Card CharacterCardManager::RandomPick() const
{
    if (m_cCharacterCardList.empty())
        return nullptr;
    return m_cCharacterCardList[Random::Show.Range(0, static_cast<int32_t>(m_cCharacterCardList.size()))];
}

void CharacterCardManager::RefreshingCharacterCardAll()
{
    for (const Card& card : m_cCharacterCardList)
        card->RefreshingProperty();
}

bool CharacterCardManager::CheckFatigue(int32_t cost, int32_t checkCount) const
{
    int32_t pool = std::max(MyInfo::Account()->UseTotalFatigue(), 0);
    int32_t ready = 0;
    for (const Card& card : m_cCharacterCardList) {
        const int32_t gap = std::max(cost - FatiguePointsOf(card), 0);
        if (gap > pool)
            continue;
        pool -= gap;
        ++ready;
    }
    return ready >= checkCount;
}

// --- Nothing calls these yet ---

bool CharacterCardManager::ConditionGrade(int32_t targetGrade) const
{
    return std::ranges::any_of(m_cCharacterCardList, [&](const Card& card) { return card->Grade() >= targetGrade; });
}

int32_t CharacterCardManager::GetTotalFatigue() const
{
    int32_t total = 0;
    for (const Card& card : m_cCharacterCardList)
        total += FatiguePointsOf(card);
    return total;
}
