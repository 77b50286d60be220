#pragma once
#include "core/ids.h"
#include "core/ids/lobby.h"
#include "data/model/fighters/Cards.h"
#include "data/model/fighters/DataSorter.h"

#include <utility>

// The base of a screen's model that is about one fighter card.
struct CharacterBaseModel {
    // Only Power has an order of its own. Every other sort type gives the default comparer.
    static DataSorter::CharacterComparer GetComparer(SortType sort, SortOrderType order)
    {
        if (sort != SortType::Power)
            return DataSorter::CharacterComparer::s_defaultComparer;
        return DataSorter::CharacterComparer::ByPower(order == SortOrderType::Descending);
    }

    void SetCharacterData(CharacterData::CardPtr card) { CloneCharacter = std::move(card); }

    void Release() { CloneCharacter.reset(); }

    CharacterData::CardPtr CloneCharacter;
};
