#include "data/tables/events/QuestProto.h"

#include "data/tables/ColumnText.h"
#include "data/tables/texts/StringProvider.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

std::string QuestProto::GetQuestString(std::string_view tag) const
{
    return StringProvider::GetQuestString(tag, eCompleteTermsType(), completeTermsTypeValue4,
                                          {completeTermsTypeValue1, completeTermsTypeValue2, completeTermsTypeValue3,
                                           completeTermsTypeValue5, completeTermsTypeValue6, completeTermsTypeValue7,
                                           completeTermsTypeValue8, completeTermsTypeValue9});
}

static std::string MissionBoardHeading(int32_t questType)
{
    constexpr int32_t EventMission = 11;
    constexpr int32_t DailyMission = 12;
    if (questType == DailyMission)
        return FormatTag("System.Quest.EventMissionBoard.Daily") + " ";
    if (questType == EventMission)
        return FormatTag("System.Quest.EventMissionBoard.Event") + " ";
    return {};
}

std::string QuestProto::Name() const
{
    return MissionBoardHeading(questType) + GetQuestString(questNameTag);
}

std::string QuestProto::Name2() const
{
    return MissionBoardHeading(questType) + GetQuestString(questDescriptionTag);
}

std::vector<std::pair<int32_t, int32_t>> QuestProto::PassPoint() const
{
    std::vector<std::pair<int32_t, int32_t>> points;
    for (std::string_view pair : TableData::SplitColumn(passEXP, ',')) {
        const auto pieces = TableData::SplitColumn(pair, ';');
        if (pieces.size() >= 2)
            points.emplace_back(TableData::IntOrZero(pieces[0]), TableData::IntOrZero(pieces[1]));
    }
    return points;
}
} // namespace TAV::Table::Protocol
