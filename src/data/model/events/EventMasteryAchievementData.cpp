#include "data/model/events/EventMasteryAchievementData.h"

#include "core/text/StringExts.h"
#include "core/time/DateTimeExts.h"
#include "data/model/FindShared.h"
#include "data/model/goods/Goods.h"
#include "data/tables/events/EventFighterMasteryPhaseTable.h"
#include "data/tables/events/EventFighterMasteryProto.h"

EventMasteryAchievementPhaseData::EventMasteryAchievementPhaseData(const EventFighterMasteryPhaseProto* tableData,
                                                                   int32_t prevLevel)
    : TableData(tableData), PrevLevel(prevLevel), IsFirstData(prevLevel < 0)
{
    if (!tableData)
        return;
    CompleteLevel = tableData->needTotalLevel;
    RewardData = std::make_shared<GameData::Goods>(tableData->rewardGoodsType, tableData->rewardGoodsIndex,
                                                   tableData->rewardCount);
}

int32_t EventMasteryAchievementPhaseData::Index() const
{
    return TableData ? TableData->index() : 0;
}

void EventMasteryAchievementPhaseData::UpdateData(int32_t level, bool received)
{
    CurrentLevel = level;
    GetRewardState = received;
}

float EventMasteryAchievementPhaseData::ProgressNormalizeValue() const
{
    if (IsLock())
        return 0;
    if (IsComplete())
        return 1;
    return static_cast<float>(int64_t{CurrentLevel} - PrevLevel) /
           static_cast<float>(int64_t{CompleteLevel} - PrevLevel);
}

EventMasteryAchievementData::EventMasteryAchievementData(const EventFighterMasteryProto* tableData, int32_t phaseGroup)
    : TableData(tableData)
{
    int32_t prevLevel = -1;
    for (const auto* row : TableData::EventFighterMasteryPhaseTable::GetGroupData(phaseGroup)) {
        if (row->unused != 0)
            continue;
        PhaseDataList.push_back(std::make_shared<EventMasteryAchievementPhaseData>(row, prevLevel));
        prevLevel = row->needTotalLevel;
    }
}

const EventFighterMasteryProto& EventMasteryAchievementData::Row() const
{
    static const EventFighterMasteryProto none;
    return TableData ? *TableData : none;
}

int32_t EventMasteryAchievementData::Index() const
{
    return Row().index();
}

int32_t EventMasteryAchievementData::HelpIndex() const
{
    return Row().helpIndex;
}

std::string EventMasteryAchievementData::Name() const
{
    return Row().Name();
}

std::string EventMasteryAchievementData::Desc() const
{
    return Row().Desc();
}

const std::string& EventMasteryAchievementData::TexturePath() const
{
    return Row().eventBG;
}

bool EventMasteryAchievementData::EventEnd() const
{
    return DateTimeExts::IsTimePassed(Row().CloseTime());
}

void EventMasteryAchievementData::UpdateData(int32_t currentLevel, std::string_view rewardIndexList)
{
    CurrentLevel = currentLevel;
    const std::vector<int32_t> received = StringExts::SplitToIntList(rewardIndexList, ",");
    for (const auto& phase : PhaseDataList)
        phase->UpdateData(currentLevel, std::ranges::count(received, phase->Index()) > 0);
}

std::shared_ptr<EventMasteryAchievementPhaseData> EventMasteryAchievementData::GetPhaseData(int32_t phaseIndex) const
{
    return FindShared(PhaseDataList, phaseIndex, &EventMasteryAchievementPhaseData::Index);
}

bool EventMasteryAchievementData::HasGetReward() const
{
    return std::ranges::any_of(PhaseDataList, &EventMasteryAchievementPhaseData::HasGetReward);
}

float EventMasteryAchievementData::GetRewardPosition() const
{
    const auto next = std::ranges::find_if(PhaseDataList, [](const auto& phase) {
        return phase->TableData && (phase->HasGetReward() || phase->IsProgressPhase());
    });
    return next != PhaseDataList.end() ? static_cast<float>(next - PhaseDataList.begin()) : -1;
}

// --- Nothing calls these yet ---

bool EventMasteryAchievementData::IsOpen() const
{
    return Row().IsOpen();
}
