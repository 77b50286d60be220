#include "data/model/achievements/AchievementData.h"

#include "app/messages/MessageDispatcher.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/ids/account.h"
#include "core/text/StringFormatter.h"
#include "data/messages/CommonRecords.h"
#include "data/model/achievements/AchievementDescription.h"
#include "data/model/achievements/AchievementGroupData.h"
#include "data/model/goods/Goods.h"
#include "data/tables/events/AchievementProto.h"
#include "data/tables/items/GoodsTable.h"
#include "lobby/achievements/AchievementManager.h"

AchievementData::AchievementData(const AchievementProto* tableData, AchievementGroupData* groupData)
{
    if (!tableData)
        return;
    TableData = tableData;
    GroupData = groupData;
    IsEventData = groupData && groupData->IsEventData();
    SetRewardData();
    SetDescString();
}

const AchievementProto& AchievementData::Row() const
{
    static const AchievementProto none;
    return TableData ? *TableData : none;
}

int32_t AchievementData::Index() const
{
    return TableData ? TableData->index() : -1;
}

AchievementOpenType AchievementData::OpenType() const
{
    return Row().openType;
}

AchievementGrade AchievementData::Grade() const
{
    return Row().achievementGrade;
}

AchievementCategory AchievementData::Category() const
{
    return GroupData ? GroupData->Category() : AchievementCategory::None;
}

int32_t AchievementData::Order() const
{
    return Row().order;
}

const std::string& AchievementData::Icon() const
{
    return Row().achievementIcon;
}

std::string AchievementData::Name() const
{
    return FormatTag(Row().achievementName);
}

int32_t AchievementData::MaxCount() const
{
    return Row().needCount;
}

bool AchievementData::IsSecret() const
{
    return Row().isSecret == 1;
}

bool AchievementData::IsClientCheck() const
{
    return Row().checkTarget == 1;
}

bool AchievementData::DisplayLobby() const
{
    return Row().forceDisplayLobby == 1;
}

bool AchievementData::IsOpen() const
{
    return GroupData && GroupData->IsOpen() && IsOpenedBy(OpenType(), Row().openTypeIndex);
}

bool AchievementData::HasLinkData() const
{
    return Prerequisite() != nullptr;
}

std::shared_ptr<AchievementData> AchievementData::Prerequisite() const
{
    if (OpenType() != AchievementOpenType::AchievementComplete)
        return nullptr;
    return AchievementManager::Instance()->GetDataByIndex(Row().openTypeIndex);
}

AchievementState AchievementData::State() const
{
    if (IsComplete())
        return HasGetReward ? AchievementState::GetReward : AchievementState::Complete;
    return IsOpen() ? AchievementState::Open : AchievementState::Lock;
}

void AchievementData::UpdateData(const AchievementInfo& info)
{
    ProgressCount = info.ProcessCount;
    HasGetReward = IsComplete() && info.RewardGiveTime < 1;
    if (IsSecret())
        SetDescString();
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIRefresh_Achievement, Index());
    if (GroupData)
        GroupData->UpdateData();
    MarkOpenedDependants();
    UpdatePrevState();
}

void AchievementData::SetRewardData()
{
    if (const GoodsProto* kind = TableData::GoodsTable::FindByGoodsType(Row().clearRewardGoodsType))
        RewardData = std::make_shared<GameData::Goods>(kind, Row().clearRewardGoodsIndex, Row().clearRewardCount);
}

void AchievementData::SetDescString()
{
    const bool isHidden = IsSecret() && !IsComplete();
    Desc = isHidden ? FormatTag("System.Corvane.Achievement.UI.Desc.Secret.Name") : DescribeAchievement(Row());
}

void AchievementData::SetUnlockDataList()
{
    if (const auto prerequisite = Prerequisite())
        prerequisite->SetUnlockData(this);
}

void AchievementData::ForgetUnlockEffect() const
{
    LocalPrefsManager::SetAchievementUnlockFlag(Index(), false);
}

// --- Nothing calls these yet ---

AchievementType AchievementData::Type() const
{
    return Row().achievementType;
}
