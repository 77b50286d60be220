#pragma once
#include "core/math/Fixed64.h"
#include "data/tables/Fwd.h"

#include <string>
#include <string_view>
#include <vector>

// Answers the placeholders of one kind of content, such as {SkillName}, from the values that it was last given.
// The formatter keeps the converter's address, so converters live in StringProvider only.
struct ConvertStringFormat {
    virtual ~ConvertStringFormat() = default;

    // Registers the converter's placeholders with StringFormatter.
    virtual void Initialize() {}
};

// Answers with the names of the fighter whose item is being described.
struct ConvertString_Character : ConvertStringFormat {
    void Initialize() override;

    std::string m_nameTag;
    std::string m_shortNameTag;
    std::string m_shortGroupNameTag;
};

// Answers with the names and the damage of the skill that is being described.
struct ConvertString_Skill : ConvertStringFormat {
    void Initialize() override;

    const ISkillData* m_skillData = nullptr;
    Fixed64 m_masteryStatValue;

private:
    std::string DamageText(std::string_view format) const;
};

// Answers with the numbers of a quest. In {epicCost:2}, the 2 picks the second completion value.
struct ConvertString_Quest : ConvertStringFormat {
    void Initialize() override;

    int32_t m_difficulty = 0;
    int32_t m_orderNumber = 0;
    int32_t m_floor = 0;
    std::vector<int32_t> m_completeTermsValues;
};

// Answers {Year}, which item texts may hold, with the empty text.
struct ConvertString_Item : ConvertStringFormat {
    void Initialize() override;
};
