#include "data/tables/fighters/SkillProto.h"

#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/SkillDataExts.h"
#include "data/tables/fighters/SkillSetInfo.h"
#include "data/tables/fighters/SkillTable.h"
#include "data/tables/texts/StringTable.h"

namespace TAV::Table::Protocol {
std::string SkillProto::NameData() const
{
    std::string name;
    return SkillDataExts::GetNameData(skillIndex, skillNameTag, name);
}

static std::string FollowUpName(int32_t skillIndex)
{
    const SkillProto* skill = skillIndex > 0 ? TableData::SkillTable::Find(skillIndex) : nullptr;
    return skill ? skill->NameData() : std::string();
}

std::string SkillProto::LinkedSkillName() const
{
    return FollowUpName(linkedSkillIndex);
}

std::string SkillProto::DerivedSkill01Name() const
{
    return FollowUpName(derivedSkillIndex1);
}

std::string SkillProto::DerivedSkill02Name() const
{
    return FollowUpName(derivedSkillIndex2);
}

std::string SkillProto::AwakenLinkedSkillName() const
{
    return FollowUpName(awakenLinkedSkillIndex);
}

std::string SkillProto::ChargingSkill01Name() const
{
    const SkillProto* end = TableData::SkillTable::FindChargingSkill(skillIndex, ChargingSkillType::End1);
    return end ? end->NameData() : FollowUpName(chargingSkillIndex1);
}

std::string SkillProto::ChargingSkill02Name() const
{
    const SkillProto* end = TableData::SkillTable::FindChargingSkill(skillIndex, ChargingSkillType::End2);
    return end ? end->NameData() : FollowUpName(chargingSkillIndex2);
}

float SkillProto::MaxRagePoint()
{
    return TableData::GameInfoModeTable::GetFloat(GameInfoModeType::Stat_Max_PG, 200);
}

int32_t SkillProto::UseRagePointCount() const
{
    const float segment = MaxRagePoint();
    return segment == 0 ? 0 : FloatConvert::RoundToInt(usePGBase / segment);
}

std::string SkillProto::GetUseRagePointDescription() const
{
    const int32_t count = UseRagePointCount();
    return count < 1 ? std::string() : FormatTag("SkillDescriptionString.Cost.PG", count);
}

// The tag names the states in a fixed order, as in "BuffDesc.SuperAttack_AirDownStandHold". A move that escapes only
// while standing has the bare tag.
std::string SkillProto::GetEnforceDescription() const
{
    static constexpr std::pair<EscapeSkillType, std::string_view> words[] = {
        {EscapeSkillType::AirboneForUI, "Air"},
        {EscapeSkillType::DownForUI, "Down"},
        {EscapeSkillType::NormalForUI, "Stand"},
        {EscapeSkillType::CatchForUI, "Hold"},
    };
    std::string states;
    for (const auto& [type, word] : words)
        if (std::ranges::count(enforceTypes, type))
            states += word;
    if (states.empty())
        return {};
    return TableData::StringTable::ByTag(states == "Stand" ? "BuffDesc.SuperAttack" : "BuffDesc.SuperAttack_" + states);
}

// --- Nothing calls these yet ---

std::array<int32_t, 5> SkillProto::BuffIndexList() const
{
    return SkillDataExts::GetBuffIndexList(*this);
}

bool SkillProto::IsSkillContainSkillIndex(int32_t followerIndex) const
{
    // A chain with more steps than the table has rows leads back into itself.
    const SkillProto* step = this;
    for (int32_t left = TableData::SkillTable::Instance().Count(); step && left >= 0; --left) {
        const int32_t followers[] = {step->linkedSkillIndex,    step->awakenLinkedSkillIndex, step->chargingSkillIndex1,
                                     step->chargingSkillIndex2, step->derivedSkillIndex1,     step->derivedSkillIndex2};
        if (std::ranges::count(followers, followerIndex))
            return true;
        if (step->linkedSkillIndex == 0 || step->linkedSkillIndex == step->skillIndex)
            return false;
        step = TableData::SkillTable::Find(step->linkedSkillIndex);
    }
    return false;
}

bool SkillProto::IsFamily(SkillSlotType slotType, ActiveSkillType skillType)
{
    const bool isSpecial = skillType == ActiveSkillType::Finish || skillType == ActiveSkillType::Ultimate;
    return TableData::SkillSetInfo::IsFamily(slotType,
                                             isSpecial ? SkillSlotType::FinishSKill : SkillSlotType::ActiveSkill_1);
}
} // namespace TAV::Table::Protocol
