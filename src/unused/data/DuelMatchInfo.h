#pragma once
#include "data/model/fighters/Cards.h"

#include <algorithm>
#include <array>
#include <string>

namespace DBData {
// The summary of a duel opponent.
struct DuelMatchInfo {
    // Tells whether a slot is empty.
    bool IsEmptyTeamDeck() const { return std::ranges::count(m_characters, CharacterData::CardPtr()) > 0; }

    std::string m_accountID;
    int32_t m_level = 0;
    std::string m_nickName;
    int32_t m_battlePower = 0;
    int32_t m_tier = 0;
    int32_t m_winCount = 0;
    CharacterData::CardList m_characters = CharacterData::CardList(3);
    std::array<int32_t, 3> m_characterIndexs{};
};
} // namespace DBData
