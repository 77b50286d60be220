#include "data/tables/fighters/SkillTable.h"

#include "core/ids/fighters.h"
#include "core/text/StringExts.h"
#include "data/tables/fighters/SkillDataExts.h"
#include "data/tables/system/ConfigTable.h"

namespace TableData {
template <class E>
static std::vector<E> ParseSkillEnumList(std::string_view column)
{
    std::vector<E> values;
    if (!column.empty())
        for (int32_t number : StringExts::SplitToIntList(column, ","))
            values.push_back(static_cast<E>(number));
    return values;
}

void SkillTable::OnDataLoad(Row& row) const
{
    row.enforceTypes = ParseSkillEnumList<EscapeSkillType>(row.enableEnforce);
    row.ccTypes = ParseSkillEnumList<ActorConditions>(row.enableCC);
}

static bool ComesBefore(std::string_view a, std::string_view b)
{
    return StringExts::CompareToIgnoreCase(a, b) < 0;
}

void SkillTable::OnDataLoadFinished()
{
    m_byString.clear();
    for (const Row& row : Rows())
        m_byString.push_back(&row);
    std::ranges::stable_sort(m_byString, ComesBefore, &Row::skillIndexString);
}

// A fight's set-up asks for each skill of each fighter.
const SkillProto* SkillTable::FindByString(std::string_view skillIndexString)
{
    const SkillTable& table = Instance();
    if (table.IsEmpty())
        return nullptr;
    const auto found =
        std::ranges::lower_bound(table.m_byString, skillIndexString, ComesBefore, &Row::skillIndexString);
    const bool isFound = found != table.m_byString.end() && !ComesBefore(skillIndexString, (*found)->skillIndexString);
    return isFound ? *found : nullptr;
}

const SkillProto* SkillTable::FindByIndexStringOnly(std::string_view indexStringOnly)
{
    return Find([&](const Row& row) { return StringExts::EqualsIgnoreCase(row.IndexStringOnly(), indexStringOnly); });
}

const SkillProto* SkillTable::FindByStringWithYear(std::string_view indexString, int32_t yearIndex)
{
    return FindByString(std::string(indexString) + "#" + std::to_string(yearIndex));
}

std::string SkillTable::GetSkillDescription(const ISkillData& skill, Fixed64 masteryValue)
{
    std::string text;
    if (!skill.skillDescriptionTag.empty())
        text = SkillDataExts::GetDescription(skill, masteryValue) + "\n";
    for (const std::string& line : {skill.GetUseRagePointDescription(), skill.GetEnforceDescription()})
        if (!line.empty())
            text += line + "\n";
    text.erase(text.find_last_not_of('\n') + 1);
    return text;
}

// Walks the steps breadth-first. A loop step leads on to two further steps, and every other step is an end.
static const SkillProto* WalkChargingSteps(int32_t firstIndex, ChargingSkillType type)
{
    const bool wantsLoop = type == ChargingSkillType::Loop1 || type == ChargingSkillType::Loop2;
    int32_t toSkip = type == ChargingSkillType::Loop2 || type == ChargingSkillType::End2;
    std::vector<const SkillProto*> queue;
    const auto enqueue = [&](int32_t skillIndex) {
        if (const SkillProto* step = SkillTable::Find(skillIndex))
            queue.push_back(step);
    };
    enqueue(firstIndex);

    // A walk with more steps than the table has rows goes in a circle.
    for (size_t at = 0; at < std::min(queue.size(), SkillTable::Iter().size()); ++at) {
        const SkillProto* step = queue[at];
        const bool isLoop = step->chargingSkillIndex1 >= 1;
        if (isLoop == wantsLoop && toSkip-- == 0)
            return step;
        if (isLoop) {
            enqueue(step->chargingSkillIndex1);
            enqueue(step->chargingSkillIndex2);
        }
    }
    return nullptr;
}

const SkillProto* SkillTable::FindChargingSkill(int32_t startSkillIndex, ChargingSkillType type)
{
    const Row* start = Find(startSkillIndex);
    if (!start || start->skillActionType != SkillActionType::Charging)
        return nullptr;
    if (type < ChargingSkillType::Start || type > ChargingSkillType::End2)
        return nullptr;
    if (type == ChargingSkillType::Start)
        return start;
    if (type == ChargingSkillType::Loop1 && start->chargingSkillIndex1 >= 1)
        return Find(start->chargingSkillIndex1);
    if (type == ChargingSkillType::Loop2 && start->chargingSkillIndex2 >= 1)
        return Find(start->chargingSkillIndex2);
    return WalkChargingSteps(start->linkedSkillIndex, type);
}

std::string SkillTable::GetName(int32_t index)
{
    const Row* row = Find(index);
    return row ? row->NameData() : "-";
}

// --- Nothing calls these yet ---

std::vector<const SkillProto*> SkillTable::FindAll(int32_t characterIndex)
{
    return FindAll([&](const Row& row) {
        return std::ranges::count(StringExts::SplitToIntList(row.useFighterIndex, ","), characterIndex) > 0;
    });
}

int32_t SkillTable::GetOpenSkillSlot(int32_t grade, SkillSlotType slotType)
{
    constexpr int32_t usualGrade = 3;
    switch (slotType) {
    case SkillSlotType::ActiveSkill_1:
        return ConfigTable::GetInt(ConfigType::UnlockCharacterSkillButton1UnlockGrade, usualGrade);
    case SkillSlotType::ActiveSkill_2:
        return ConfigTable::GetInt(ConfigType::UnlockCharacterSkillButton2UnlockGrade, usualGrade);
    case SkillSlotType::ActiveSkill_3:
        return ConfigTable::GetInt(ConfigType::UnlockCharacterSkillButton3UnlockGrade, usualGrade);
    case SkillSlotType::FinishSKill:
        return ConfigTable::GetInt(ConfigType::UnlockCharacterSkillButton5UnlockGrade, usualGrade);
    case SkillSlotType::UltimateSkill: return grade;
    default: return 0;
    }
}

ActiveSkillType SkillTable::GetActiveType(SkillSlotType slotType)
{
    switch (slotType) {
    case SkillSlotType::ActiveSkill_1:
    case SkillSlotType::ActiveSkill_2:
    case SkillSlotType::ActiveSkill_3: return ActiveSkillType::Normal;
    case SkillSlotType::FinishSKill: return ActiveSkillType::Finish;
    case SkillSlotType::UltimateSkill: return ActiveSkillType::Ultimate;
    default: return ActiveSkillType::None;
    }
}
} // namespace TableData
