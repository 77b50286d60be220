#include "data/model/fighters/TeamDeck.h"

#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/CharacterCard.h"
#include "engine/base/Reset.h"

namespace CharacterData {
TeamDeck::TeamDeck(TeamDeckType type, int32_t maxSlot, const CardList& cards)
    : m_type(type), m_cards(std::make_shared<CardList>(cards))
{
    m_cards->resize(std::max(maxSlot, 0));
    RefreshStats();
}

CardPtr TeamDeck::GetCard(int32_t slot) const
{
    return slot >= 0 && slot < CardCount() ? (*m_cards)[slot] : nullptr;
}

int32_t TeamDeck::GetCharacterCardIndex(int32_t slot) const
{
    if (slot < 0 || slot >= MaxSlotCount)
        return -1;
    const CardPtr card = GetCard(slot);
    return card ? card->CharacterCardIndex() : 0;
}

int32_t TeamDeck::GetCharacterDeckIndex(int32_t characterIndex) const
{
    return FindSlotOf(*m_cards, characterIndex);
}

std::array<int32_t, TeamDeck::MaxSlotCount> TeamDeck::GetCharacterIndexsToArray() const
{
    std::array<int32_t, MaxSlotCount> indexes{};
    for (int32_t slot = 0; slot < MaxSlotCount; ++slot)
        indexes[slot] = GetCharacterCardIndex(slot);
    return indexes;
}

void TeamDeck::SetCard(int32_t slot, CardPtr card, bool isReset)
{
    if (slot < 0 || slot >= CardCount())
        return;
    CardPtr& held = (*m_cards)[slot];
    if (held)
        held->Remove();
    held = std::move(card);
    if (held)
        held->SetTeamDeck(weak_from_this());
    if (isReset)
        RefreshStats();
}

void TeamDeck::SetEmpty()
{
    std::ranges::fill(*m_cards, nullptr);
}

void TeamDeck::UpdateData(TeamDeckType type, CardSlots cards)
{
    m_type = type;
    if (!cards)
        return;
    m_cards = std::move(cards);
    RefreshTeamDeckData();
}

void TeamDeck::RefreshTeamDeckData()
{
    for (const CardPtr& card : *m_cards)
        if (card)
            card->SetTeamDeck(weak_from_this());
}

void TeamDeck::RefreshStats()
{
    for (const CardPtr& card : *m_cards)
        if (card)
            card->RefreshingProperty();
}

// --- Nothing calls these yet ---

int32_t TeamDeck::GetCount() const
{
    return CardCount() - static_cast<int32_t>(std::ranges::count(*m_cards, CardPtr()));
}

int32_t TeamDeck::FindEmptySlot() const
{
    return CharacterData::FindEmptySlot(*m_cards);
}

float TeamDeck::TeamPower() const
{
    float power = 0;
    for (const CardPtr& card : *m_cards)
        if (card)
            power += static_cast<float>(Fixed64::Ceiling(card->Stats[BattleStat::TotalPower]));
    return power;
}

std::vector<int32_t> TeamDeck::GetCardIndexs() const
{
    const auto indexes = GetCharacterIndexsToArray();
    return {indexes.begin(), indexes.end()};
}

std::vector<DBData::TeamDeck> TeamDeck::GetDBTeamDeck() const
{
    DBData::TeamDeck record;
    record.m_deckType = m_type;
    record.m_characterCardIndexs = GetCardIndexs();
    return {record};
}

bool TeamDeck::RemoveContainCharacter(int32_t characterIndex)
{
    const int32_t slot = GetCharacterDeckIndex(characterIndex);
    if (slot < 0)
        return false;
    SetCard(slot, nullptr, false);
    return true;
}

void TeamDeck::RemoveCards()
{
    for (const CardPtr& card : *m_cards)
        if (card)
            card->Remove();
}
} // namespace CharacterData

// --- Nothing calls these yet ---

static DBData::TeamDeck s_defaultTeamDeckInfo;
static const bool s_resetsDefaultTeamDeckInfo = OnReset([] { s_defaultTeamDeckInfo = {}; });

DBData::TeamDeck& DBData::TeamDeck::DefaultTeamDeckInfo()
{
    s_defaultTeamDeckInfo.m_deckType = TeamDeckType::None;
    return s_defaultTeamDeckInfo;
}
