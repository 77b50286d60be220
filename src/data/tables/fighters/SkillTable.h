#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/SkillProto.h"

namespace TableData {
// Lists the moves of all fighters.
struct SkillTable : BaseTableList<SkillTable, SkillProto> {
    using BaseTableList::FindAll;

    // These three ignore letter case, and return null when nothing matches.
    static const Row* FindByString(std::string_view skillIndexString);
    static const Row* FindByIndexStringOnly(std::string_view indexStringOnly);
    static const Row* FindByStringWithYear(std::string_view indexString, int32_t yearIndex);

    // Returns the tool-tip: the description, the rage cost and what the move escapes from, each on a line.
    static std::string GetSkillDescription(const ISkillData& skill, Fixed64 masteryValue);

    // Returns a step of a charging move, or null when the move doesn't charge or lacks that step.
    static const Row* FindChargingSkill(int32_t startSkillIndex, ChargingSkillType type);

    // Returns "-" for an unknown move.
    static std::string GetName(int32_t index);

    // Nothing calls these yet.

    // Returns the grade from which a slot is open. The ultimate slot is open at any grade, so it answers `grade`.
    static int32_t GetOpenSkillSlot(int32_t grade, SkillSlotType slotType);

    // Returns the moves that a fighter can use.
    static std::vector<const Row*> FindAll(int32_t characterIndex);

    static ActiveSkillType GetActiveType(SkillSlotType slotType);

    // Whether a fighter of this grade may use the slot.
    static bool IsOpenSkillSlot(int32_t grade, SkillSlotType slotType)
    {
        return grade >= GetOpenSkillSlot(grade, slotType);
    }

private:
    void OnDataLoad(Row& row) const override;
    void OnDataLoadFinished() override;

    // Sorted by skillIndexString, without regard to letter case.
    std::vector<const Row*> m_byString;
};
} // namespace TableData
