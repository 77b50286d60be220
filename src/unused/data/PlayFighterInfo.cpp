#include "unused/data/PlayFighterInfo.h"

#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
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

PlayFighterInfo::PlayFighterInfo(const Team* team)
{
    AddTeam(team);
}

PlayFighterInfo::PlayFighterInfo(std::span<const Team* const> teams)
{
    for (const Team* team : teams)
        AddTeam(team);
}

void PlayFighterInfo::AddTeam(const Team* team)
{
    if (!team)
        return;
    for (const Character* fighter : team->characterList())
        if (fighter)
            AddCharacter(fighter->CharacterData());
}
