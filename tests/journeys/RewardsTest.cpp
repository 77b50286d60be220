#include "app/popups/RewardPopupController.h"
#include "app/sound/SoundManager.h"
#include "core/ids/goods.h"
#include "core/ids/views.h"
#include "data/tables/items/ItemTable.h"
#include "engine/audio/Audio.h"
#include "lobby/rewards/CanvasPopup_CommonReward.h"
#include "lobby/rewards/UIPopup_CommonRewardAlarm.h"
#include "sdk/views/ExternalViews.h"
#include "tests/support/Journey.h"

namespace {
struct Rewards : Journey {};

TEST_F(Rewards, AreListedAndDescribed)
{
    StartInLobby();
    const std::vector<GameData::Goods> goods = {
        {GoodsType::Currency, 10001, 2500}, {GoodsType::Item, 3, 2},           {GoodsType::Item, 7101, 30},
        {GoodsType::Item, 7001, 1},         {GoodsType::ProfileIcon, 8, 1},    {GoodsType::ProfileIconFrame, 3, 1},
        {GoodsType::AccountTitle, 4, 1},    {GoodsType::AccountTitleBG, 3, 1}, {GoodsType::ControllerBox, 2, 1},
    };
    RewardPopupController::Instance()->OpenRewardPopup(goods, true);
    WaitFor(eUIType::P_Reward_canvas);
    EXPECT_TRUE(Sees("x2,500"));
    Tap("P_Reward_canvas/m_objButton");
    WaitFor(eUIType::P_CommonReward_canvas);
    Back();
    Tap("m_btnConfirm");
    WaitUntilClosed(eUIType::P_Reward_canvas);

    UIPopup_CommonRewardAlarm::Open(goods[6]);
    WaitFor(eUIType::P_CommonRewardAlarm_canvas);
    EXPECT_TRUE(Sees("Rewards"));
    EXPECT_TRUE(Sees(goods[6].Desc));
    Tap("OK");
    WaitUntilClosed(eUIType::P_CommonRewardAlarm_canvas);
}

TEST_F(Rewards, AreDescribedInTheirOwnWordsOnTheWayBack)
{
    StartInLobby();
    RewardPopupController* popups = RewardPopupController::Instance();
    CanvasPopup_CommonReward::Open({GoodsType::Item, 22, 1});
    WaitFor(eUIType::P_CommonReward_canvas);
    popups->OpenChoiceRewardPopup(GameData::Item(TableData::ItemTable::Find(22)), false);
    WaitFor(eUIType::P_ChoiceReward_canvas);
    CanvasPopup_CommonReward::Open({GoodsType::Item, 7001, 1});
    WaitFor(eUIType::P_CommonReward_canvas);
    Back();
    EXPECT_TRUE(IsOpen(eUIType::P_ChoiceReward_canvas));
    Back();
    EXPECT_FALSE(IsOpen(eUIType::P_CommonReward_canvas)) << "it would describe the goods of the list";
}

TEST_F(Rewards, OfAPromotionAreAnnouncedWithoutAQuestion)
{
    StartInLobby();
    backend.On("host webView show").Body(R"({"webViewState": 3})");
    Ombrine::ExternalViews::VQSPromotionView(5);
    WaitForText("Your rewards are in your mail.");
    EXPECT_TRUE(IsOpen(eUIType::P_TimeNotice));
    EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));
}

// The first lobby refuses every change of its music that isn't forced.
TEST_F(Rewards, TheLobbysMusicReturnsAfterAPreview)
{
    StartInLobby();
    SoundManager& sound = *SoundManager::Instance();
    for (const char* name : {"lobby", "preview"}) {
        auto* clip = new AudioClip;
        clip->name = name;
        sound.PlayBGM(clip, /*loop=*/true, /*force=*/true, /*saveBGM=*/true);
    }
    sound.PrevBGMPlay(/*usePath=*/false);
    EXPECT_EQ(sound.GetBGMFullPath(), "lobby");
}

TEST_F(Rewards, OfATicketCannotBeChosenInItsPreview)
{
    StartInLobby();
    RewardPopupController::Instance()->OpenChoiceRewardPopup(GameData::Item(TableData::ItemTable::Find(22)), false);
    WaitFor(eUIType::P_ChoiceReward_canvas);
    EXPECT_TRUE(Sees("Choose"));
    EXPECT_FALSE(PlaceOf("m_btnSelect"));
}
} // namespace
