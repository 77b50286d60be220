#pragma once
#include "data/model/fighters/Cards.h"

// What the fighter list may keep for the length of one visit. The view reads the cards from their manager, so the list
// stays empty unless a caller fills it.
struct FighterListModel {
    void Release() { m_cachedCharacterList.clear(); }

    CharacterData::CardList m_cachedCharacterList;
};
