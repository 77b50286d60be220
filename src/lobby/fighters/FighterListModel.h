#pragma once
#include "data/model/fighters/Cards.h"

// Nothing fills this: the fighter list reads the cards from their manager.
struct FighterListModel {
    void Release() { m_cachedCharacterList.clear(); }

    CharacterData::CardList m_cachedCharacterList;
};
