#include "StagedWorld.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/ids/account.h"
#include "data/messages/AttendanceMessages.h"
#include "data/messages/PassMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/model/achievements/AchievementCategoryData.h"
#include "data/model/achievements/AchievementDescription.h"
#include "data/model/events/AttendanceData.h"
#include "data/model/events/BattlePassData.h"
#include "data/model/events/EventAchievementData.h"
#include "data/model/events/EventMasteryAchievementData.h"
#include "data/model/goods/Item.h"
#include "data/tables/events/AchievementCategoryProto.h"
#include "data/tables/events/AchievementGroupTable.h"
#include "data/tables/events/AchievementTable.h"
#include "data/tables/events/AttendanceRewardTable.h"
#include "data/tables/events/AttendanceTable.h"
#include "data/tables/events/EventAchievementProto.h"
#include "data/tables/events/EventFighterMasteryPhaseTable.h"
#include "data/tables/events/PassMainTable.h"
#include "data/tables/events/PassRewardGroupTable.h"
#include "data/tables/items/ItemTable.h"
#include "economy/inventory/ItemInventory.h"
#include "lobby/achievements/AchievementManager.h"

namespace {
class Progress : public StagedWorld {
protected:
    // Group 1 has the achievements 1 to 4, which need 3 each. The fourth is unused, and the first is listed last.
    static void SetAchievements(int32_t isEvent)
    {
        std::vector<AchievementProto> rows(4);
        for (int32_t i = 0; i < 4; ++i) {
            rows[i].achievementIndex = i + 1;
            rows[i].achievementGroupIndex = 1;
            rows[i].achievementType = AchievementType::InGameWin;
            rows[i].needCount = 3;
        }
        rows[0].order = 9;
        rows[1].isSecret = 1;
        rows[3].unused = 1;
        TableData::AchievementTable::SetRows(rows);

        AchievementGroupProto group;
        group.achievementGroupIndex = 1;
        group.achievementCategoryIndex = AchievementCategory::General;
        group.isEvent = isEvent;
        TableData::AchievementGroupTable::SetRows({group});
    }

    static void Report(AchievementData& achievement, int32_t count, int64_t rewardTime = 0)
    {
        AchievementInfo info;
        info.ProcessCount = count;
        info.RewardGiveTime = rewardTime;
        achievement.UpdateData(info);
    }
};

TEST_F(Progress, DeletingTheAchievementMarksClearsTheFlagsOfWhatIsLoaded)
{
    SetAchievements(0);
    const AchievementCategoryProto row{2, 0, "", 0, 1};
    AchievementManager::Instance()->CategoryDataList = {std::make_shared<AchievementCategoryData>(&row)};
    LocalPrefsManager::SetAchievementGroupUnlockFlag(1, true);
    LocalPrefsManager::SetAchievementUnlockFlag(2, true);
    LocalPrefsManager::SetAchievementUnlockFlag(999, true);

    LocalPrefsManager::DeleteAchievementData();

    EXPECT_FALSE(LocalPrefsManager::GetAchievementGroupUnlockFlag(1));
    EXPECT_FALSE(LocalPrefsManager::GetAchievementUnlockFlag(2));
    EXPECT_TRUE(LocalPrefsManager::GetAchievementUnlockFlag(999));
}

TEST_F(Progress, AnAchievementCarriesItsStateUpToTheCategory)
{
    m_texts["System.Corvane.Achievement.UI.Value.Percent.01.Name"] = "{0}%";
    m_texts["System.Corvane.Achievement.Type.1011.Name"] = "Win {0} times";
    SetAchievements(0);
    const AchievementCategoryProto row{2, 0, "", 0, 1};
    AchievementCategoryData category(&row);
    const auto group = category.GetGroupDataByIndex(1);
    ASSERT_EQ(group->UIDataList.size(), 2u);
    EXPECT_EQ(group->UIDataList[1].at(0).Data->Index(), 1);
    EXPECT_FALSE(category.GetDataByIndex(4));

    AchievementData& secret = *category.GetDataByIndex(2);
    Report(secret, 2);
    EXPECT_EQ(secret.State(), AchievementState::Open);
    EXPECT_EQ(secret.PercentString(), "66%");
    EXPECT_EQ(secret.Desc, "System.Corvane.Achievement.UI.Desc.Secret.Name");

    Report(secret, 6);
    EXPECT_EQ(secret.PercentString(), "200%");
    EXPECT_EQ(secret.Desc, "Win 3 times");
    EXPECT_EQ(group->CompleteCount, 1);
    EXPECT_TRUE(category.HasGetRewardData());

    for (const auto& achievement : group->DataList) {
        EXPECT_FALSE(category.IsHide());
        Report(*achievement, 3, m_now);
    }
    EXPECT_TRUE(category.IsHide());
    EXPECT_EQ(AchievementGroupData(nullptr).PercentString(), "100%");
}

TEST_F(Progress, TheTypeChoosesTheArgumentsOfADescription)
{
    struct Case {
        int32_t type;
        const char* text;
        const char* described;
    };

    const Case cases[] = {
        {1005, "{0} {1} {2}", "11 5 0"},
        {202, "{0} {1}", "11 44"},
        {1059, "{0} {1} {2}", "- Roll 5"},
        {9999, "unknown", ""},
    };
    m_texts["System.Corvane.Achievement.ReplaceString.ControllName.04.Name"] = "Roll";
    for (const Case& c : cases) {
        m_texts[fmt::format("System.Corvane.Achievement.Type.{}.Name", c.type)] = c.text;
        AchievementProto row;
        row.achievementType = static_cast<AchievementType>(c.type);
        row.achievementValue01 = 11;
        row.achievementValue03 = 4;
        row.achievementValue04 = 44;
        row.needCount = 5;
        EXPECT_EQ(DescribeAchievement(row), c.described);
    }
}

TEST_F(Progress, AnEventPageListsTheClaimableFirstAndTheFinishedLast)
{
    SetAchievements(1);
    EventAchievementProto row;
    row.achievementGroupIndex = 1;
    row.startDateTime = 1;
    row.endDateTime = m_now;
    EventAchievementData page(&row);
    EXPECT_FALSE(page.IsOpen());
    EXPECT_TRUE(page.EventEnd());

    Report(*page.GetAchievementData(2), 3, m_now);
    EXPECT_FALSE(page.HasGetRewardData());
    Report(*page.GetAchievementData(4), 3);
    EXPECT_TRUE(page.HasGetRewardData());
    page.SortList();
    std::vector<int32_t> order;
    for (const auto& achievement : page.DataList)
        order.push_back(achievement->Index());
    EXPECT_EQ(order, (std::vector{4, 3, 1, 2}));
}

TEST_F(Progress, AMasteryEventIsALadderOfPhases)
{
    TableData::EventFighterMasteryPhaseTable::SetRows(
        {{1, 0, 7, 10}, {2, 1, 7, 12}, {3, 0, 7, 20}, {4, 0, 8, 25}, {5, 0, 7, 30}});
    EventMasteryAchievementData event(nullptr, 7);
    ASSERT_EQ(event.PhaseDataList.size(), 3u);
    event.UpdateData(15, "");
    EXPECT_EQ(event.GetRewardPosition(), 0);
    EXPECT_EQ(event.GetPhaseData(3)->ProgressNormalizeValue(), 0.5f);
    EXPECT_TRUE(event.GetPhaseData(5)->IsLock());

    event.UpdateData(15, "x,1");
    EXPECT_EQ(event.GetRewardPosition(), 1);
    EXPECT_FALSE(event.HasGetReward());
    event.UpdateData(30, "1,3,5");
    EXPECT_EQ(event.GetRewardPosition(), -1);
}

TEST_F(Progress, AttendanceOffersTheDaysReachedAndNotYetClaimed)
{
    AttendanceProto row;
    row.attendanceIndex = 1;
    row.attendanceRewardGroup = 1;
    TableData::AttendanceTable::SetRows({row});
    TableData::AttendanceRewardTable::SetRows({{11, 0, 1, 1}, {12, 0, 1, 2}, {13, 0, 1, 3}});

    AttendanceInfo info;
    EXPECT_FALSE(AttendanceData::Create(info));
    info.attendanceIndex = 1;
    info.stepCount = 2;
    info.rewardIndexList = "oops,11";
    const auto attendance = AttendanceData::Create(info);
    attendance->SetCallback([](int32_t) {});
    const auto& rewards = attendance->GetRewardList();
    EXPECT_TRUE(rewards[0]->IsComplete && !rewards[0]->onAction);
    EXPECT_TRUE(rewards[1]->IsGet && rewards[1]->onAction);
    EXPECT_TRUE(rewards[2]->IsLast && !rewards[2]->IsGet);
    EXPECT_TRUE(attendance->IsGetReward());
    attendance->Day = 7;
    attendance->SetRewardList("11,12,13");
    EXPECT_FALSE(attendance->IsGetReward()) << "no day after the third has a reward";
}

TEST_F(Progress, APassReadsItsLevelFromTheInventory)
{
    struct Case {
        int32_t total, level, exp, span;
        float slider;
    };

    PassMainProto row;
    row.passRewardGroup = 1;
    row.passExpItem = 50;
    row.passUpgradeItem = 51;
    TableData::PassRewardGroupTable::SetRows(
        {{1, 0, 1, 0, 100, 1}, {2, 0, 1, 0, 250, 2}, {3, 0, 1, 0, 500, 3}, {4, 0, 1, 0, 500, 3}});
    std::vector<ItemProto> items(2);
    items[0].itemIndex = 50;
    items[1].itemIndex = 51;
    TableData::ItemTable::SetRows(items);
    ASSERT_TRUE(MyInfo::ItemInventory()->Get(50));

    for (const Case& c : {Case{0, 0, 0, 100, 0}, {100, 1, 0, 150, 0.4f}, {300, 2, 50, 250, 0.6f}, {600, 3, 0, 0, 1}}) {
        SCOPED_TRACE(c.total);
        MyInfo::ItemInventory()->Get(50)->SetCount(c.total);
        const BattlePassData pass(row, {});
        EXPECT_EQ(std::tuple(pass.PassLevel, pass.PassExp, pass.PassNextExp), std::tuple(c.level, c.exp, c.span));
        EXPECT_FLOAT_EQ(pass.PassExpSliderValue, c.slider);
        EXPECT_FALSE(pass.IsGetReward());
        EXPECT_EQ(pass.IsAllComplete(), c.total == 600) << "a level may have several rewards";
    }
    MyInfo::ItemInventory()->Get(51)->SetCount(1);
    EXPECT_TRUE(BattlePassData(row, {}).IsGetReward());
}
} // namespace
