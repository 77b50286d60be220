#include "data/model/fighters/PlayFighterInfo.h"

#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"

PlayFighterInfo::FighterInfo::FighterInfo(const CharacterData::Character& card)
    : characterIndex(card.CharacterCardIndex()), characterLevel(card.Level()), characterPower(card.TotalPower())
{}

void PlayFighterInfo::AddCharacter(const CharacterData::Character* card)
{
    if (card)
        characterList.emplace_back(*card);
}

void PlayFighterInfo::AddTeamDeck(const CharacterData::TeamDeck& deck)
{
    for (const CharacterData::CardPtr& card : deck.Iter())
        AddCharacter(card.get());
}
