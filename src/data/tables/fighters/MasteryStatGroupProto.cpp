#include "data/tables/fighters/MasteryStatGroupProto.h"

#include "core/text/StringExts.h"

namespace TAV::Table::Protocol {
std::vector<FighterMasteryStatSlotType> MasteryStatGroupProto::ContolTypeList() const
{
    std::vector<FighterMasteryStatSlotType> slots;
    for (int32_t number : StringExts::SplitToIntList(statLevelType2, ","))
        slots.push_back(static_cast<FighterMasteryStatSlotType>(number));
    return slots;
}
} // namespace TAV::Table::Protocol
