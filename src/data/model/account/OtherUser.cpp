#include "data/model/account/OtherUser.h"

#include "core/text/StringExts.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"

namespace GameData {
void OtherUser::AddCharacterCard(int32_t characterCardIndex, std::string ownerAccountID, bool autoGuard,
                                 int32_t revision)
{
    if (characterCardIndex < 1)
        return;
    auto card = std::make_shared<CharacterData::Character>(characterCardIndex, revision);
    card->OwnerAccountID = std::move(ownerAccountID);
    card->UseAutoGuard = autoGuard;
    m_characterList.push_back(std::move(card));
}

void OtherUser::AddTeamDeck(const DBData::TeamDeck& teamDeckDB)
{
    CharacterData::DeckPtr deck = GetTeamDeck(teamDeckDB.m_deckType);
    if (!deck)
        deck = m_teamDeckList.emplace_back(std::make_shared<CharacterData::TeamDeck>(teamDeckDB.m_deckType));

    const std::vector<int32_t>& indexes = teamDeckDB.m_characterCardIndexs;
    const std::vector<std::string>& owners = teamDeckDB.m_characterOwnerID;
    for (int32_t slot = 0; slot < std::ssize(indexes); ++slot) {
        const bool hasOwner = slot < std::ssize(owners);
        deck->SetCard(slot, hasOwner ? GetCharacterCard(indexes[slot], owners[slot]) : nullptr, false);
    }
}

CharacterData::DeckPtr OtherUser::GetTeamDeck(TeamDeckType type) const
{
    const auto found = std::ranges::find(m_teamDeckList, type, &CharacterData::TeamDeck::Type);
    return found != m_teamDeckList.end() ? *found : nullptr;
}

CharacterData::CardPtr OtherUser::GetCharacterCard(int32_t characterCardIndex, std::string_view ownerID) const
{
    for (const CharacterData::CardPtr& card : m_characterList)
        if (card && card->CharacterCardIndex() == characterCardIndex &&
            StringExts::EqualsIgnoreCase(card->OwnerAccountID, ownerID))
            return card;
    return nullptr;
}
} // namespace GameData
