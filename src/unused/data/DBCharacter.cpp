#include "unused/data/DBCharacter.h"

#include "data/model/fighters/CharacterCard.h"

DBData::Character::Character(const CharacterData::Character& card)
    : m_characterCardIndex(card.CharacterCardIndex()), m_level(card.Level())
{}

std::array<int32_t, 8> DBData::Character::SkillIndexes() const
{
    return CharacterData::SkillIndexesOf(m_characterCardIndex);
}
