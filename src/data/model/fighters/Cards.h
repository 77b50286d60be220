#pragma once
#include <memory>
#include <vector>

// The names by which fighter cards and decks are held and handed on.
namespace CharacterData {
class Character;
class TeamDeck;

using CardPtr = std::shared_ptr<Character>;

// Where the list stands for slots, an empty slot is null.
using CardList = std::vector<CardPtr>;

// A line-up that several holders share: a pick made through one of them is seen by all.
using CardSlots = std::shared_ptr<CardList>;

using DeckPtr = std::shared_ptr<TeamDeck>;
} // namespace CharacterData
