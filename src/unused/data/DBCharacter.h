#pragma once
#include "data/model/fighters/Cards.h"

#include <array>
#include <cstdint>

namespace DBData {
// A fighter in the flat form in which the server keeps it.
struct Character {
    Character() = default;
    explicit Character(const CharacterData::Character& card);

    // The skill of each slot, from slot 1 on, and its level.
    std::array<int32_t, 8> SkillIndexes() const;

    const std::array<int32_t, 8>& SkillLevels() const { return m_skillLevels; }

    int32_t m_characterCardIndex = 0;
    int32_t m_sequence = 0;
    int32_t m_level = 0;
    int32_t m_miningCountMax = 0;
    int32_t m_miningCountDaily = 0;
    int32_t m_miningCount = 0;
    int32_t m_miningCountToday = 0;
    int64_t m_miningCountRefreshTime = 0;
    std::array<int32_t, 8> m_skillLevels{1, 1, 1, 1, 1, 1, 1, 1};
};

// A skill in the flat form in which the server keeps it.
struct Skill {
    int32_t m_skillIndex = 0;
    int32_t m_skillLevel = 0;
};
} // namespace DBData
