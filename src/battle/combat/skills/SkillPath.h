#pragma once
#include "engine/base/Assert.h"

#include <algorithm>
#include <array>

class Skill;

// The skills on the way of a walk along a chain. It ends walks through data that leads in a circle, and never
// allocates.
class SkillPath {
public:
    // Returns false, and changes nothing, for null, for a skill that is on the path already, and when the path is full.
    bool Enter(const Skill* skill)
    {
        const auto end = m_skills.begin() + m_length;
        if (!skill || end == m_skills.end() || std::find(m_skills.begin(), end, skill) != end)
            return false;
        m_skills[m_length++] = skill;
        return true;
    }

    // Takes back the last successful Enter.
    void Leave()
    {
        ASSERT(m_length > 0, "every Leave needs an Enter that has succeeded");
        --m_length;
    }

private:
    std::array<const Skill*, 64> m_skills{};
    size_t m_length = 0;
};
