#pragma once
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterTable.h"

// Fills the fighter table with the fighters 1 to 6, who have nothing but their index.
inline void SetPlainFighters()
{
    std::vector<CharacterProto> rows(6);
    for (int32_t i = 0; i < std::ssize(rows); ++i)
        rows[i].characterIndex = i + 1;
    TableData::CharacterTable::SetRows(std::move(rows));
}

inline CharacterData::CardPtr MakeCard(int32_t index)
{
    return std::make_shared<CharacterData::Character>(index, CharacterData::Character::LatestRevision);
}
