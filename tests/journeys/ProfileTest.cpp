#include "app/scenes/SceneManager.h"
#include "app/settings/LanguageManager.h"
#include "app/ui/UIManager.h"
#include "battle/ui/layout/UIView_ControlSetting.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/messages/HistoryMessages.h"
#include "data/model/controls/ControlSettingStorage.h"
#include "data/tables/battle/TierTable.h"
#include "data/tables/texts/ProhibitedWordsTable.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/system/Settings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/TextField.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "lobby/profile/ProfileSeasons.h"
#include "servers/web/Trade.h"
#include "servers/web/rules/PostRules.h"
#include "tests/support/Journey.h"

namespace {
// A result code that shows a popup and leaves the screen as it is.
constexpr int32_t MildError = 10086;

struct Profile : Journey {
    template <class T>
    static T& PartOf(eUIType element)
    {
        return *UIManager::Instance->FindComponent<UIBase>(element)->object->FindBelow<T>();
    }

    void OpenByTap(std::string_view button, eUIType view)
    {
        Tap(button);
        WaitFor(view);
        Settle();
    }

    void OpenProfile() { OpenByTap("m_unitProfile", eUIType::V_Profile_canvas); }

    void EnterNickname(const std::string& name)
    {
        WaitFor(eUIType::P_ChangeNickName_canvas);
        PartOf<TextField>(eUIType::P_ChangeNickName_canvas).Set(name);
        Tap("m_btnChange");
        Settle();
    }

    void DismissError()
    {
        Tap("P_SystemPopup/m_objOkBtn");
        TakeErrors();
    }

    static std::string HistoryOf(int32_t battles)
    {
        const BattleHistoryWEBData::SingleBattleHistory battle{.modeIndex = 10001,
                                                               .NickName = "Player1",
                                                               .myTier = 1,
                                                               .TargetNickName = "Rival",
                                                               .targetTier = 2,
                                                               .Position = 1,
                                                               .BattleResult = 1,
                                                               .fm = 250,
                                                               .CharacterIndex1 = 1,
                                                               .CharacterIndex2 = 2,
                                                               .CharacterIndex3 = 3,
                                                               .TargetCharacterIndex1 = 4,
                                                               .TargetCharacterIndex2 = 5,
                                                               .TargetCharacterIndex3 = 6,
                                                               .RoundData = {{1, 0}, {0, 1}, {1, 0}},
                                                               .CreateTime = 1'741'176'000'000,
                                                               .ReplayFileName = "gone.bin"};
        SingleBattleHistoryResponse reply;
        reply.SingleBattleHistoryList.assign(battles, battle);
        reply.SingleBattleHistoryList.front().BattleResult = 2;
        return WriteJson(reply).dump();
    }
};

TEST_F(Profile, NicknameAndLobbyFighterStayAfterARestart)
{
    StartInLobby([](servers::Call& call) {
        servers::Give(call, GoodsType::LobbyFighter, 2, 1);
        servers::Give(call, GoodsType::LobbyFighterBG, 2, 1);
    });
    OpenProfile();
    Picture("ProfileSummary");
    OpenByTap("m_btnNickNamePopup", eUIType::P_ChangeNickName_canvas);
    for (const std::string name : {"", "x", "Muchtoolonganame", "ab\xff"})
        EnterNickname(name);
    EXPECT_TRUE(backend.Seen("*nickNameSet").empty());
    EnterNickname("Kestrel");
    WaitUntilClosed(eUIType::P_ChangeNickName_canvas);

    const int64_t money = CurrencyManager::Instance()->FM;
    OpenByTap("m_btnNickNamePopup", eUIType::P_ChangeNickName_canvas);
    backend.On("web player/nickNameSet").Code(10135);
    EnterNickname("Taken");
    WaitForText("That nickname is taken.");
    EXPECT_EQ(MyInfo::Account()->Nickname, "Kestrel");

    // In Japanese the check passes over characters that a name may not hold.
    LanguageManager::SetLanguageType(LanguageManager_eLanguage::ja);
    TableData::ProhibitedWordsTable::SetAllowedCharacters("Osprey");
    TextField& field = PartOf<TextField>(eUIType::P_ChangeNickName_canvas);
    const size_t sent = backend.Seen("*nickNameSet").size();
    for (const std::string name : {"Os prey!", "!!!!"}) {
        EnterNickname(name);
        WaitForText("a word or character that is not allowed");
        EXPECT_EQ(field.Current(), name);
        WaitUntilClosed(eUIType::P_TimeNotice);
    }
    EXPECT_EQ(backend.Seen("*nickNameSet").size(), sent);

    backend.On("web player/nickNameSet").LoseReply();
    field.Set("Osprey");
    Tap("m_btnChange");
    LanguageManager::SetLanguageType(LanguageManager_eLanguage::en);
    Tap("P_NetworkError_canvas/m_buttonOK");
    WaitForText("Your nickname has been changed.");
    EXPECT_EQ(CurrencyManager::Instance()->FM, money - 100);

    Tap("m_toggleRepFighter");
    Tap("Bolt");
    Tap("Background");
    EXPECT_TRUE(World::FindByName("m_objSelect")) << "another fighter starts without a background";
    Tap("The Peaks");
    Wait(3);
    Picture("ProfileLobbyFighter");
    EXPECT_EQ(LobbyFighterManager::ApplyLobbyFighterData->Index(), 1) << "nothing counts before it is confirmed";
    Tap("m_btnConfirm");
    Settle();

    Relaunch();
    ReturnToLobby();
    EXPECT_EQ(MyInfo::Account()->Nickname, "Osprey");
    EXPECT_EQ(LobbyFighterManager::ApplyLobbyFighterData->Index(), 2);
    EXPECT_EQ(LobbyFighterManager::ApplyLobbyFighterBGData->Index(), 2);
}

TEST_F(Profile, HistoryAsksAgainForAPageThatFailed)
{
    StartInLobby();
    OpenProfile();
    PartOf<CanvasUnit_SeasonInfo>(eUIType::V_Profile_canvas).SetSeasonData(seasonInfo{.season = 1, .winCount = 3});
    EXPECT_TRUE(Sees("Wins: 3")) << "also of a player without a tier";

    backend.On("web player/singleBattleHistoryInfo").Code(MildError);
    Tap("m_toggleBattleHistory");
    DismissError();
    EXPECT_EQ(PartOf<Dropdown>(eUIType::V_Profile_canvas).Current(), 0) << "the filters stay usable";
    EXPECT_FALSE(Sees("No matches in this mode")) << "without an answer, nobody knows";
    Picture("ProfileHistoryRefused");
    Tap("m_toggleSeason");
    WaitForText("Season 1 (current)");
    Picture("ProfileSeasons");

    backend.On("web player/singleBattleHistoryInfo").Body(HistoryOf(20));
    Tap("m_toggleBattleHistory");
    WaitForText("Rival");
    Frames(5);
    Picture("ProfileHistory");
    EXPECT_TRUE(Sees("DRAW"));
    EXPECT_FALSE(Sees("LOSS"));
    OpenByTap("Rounds", eUIType::P_BattleHistoryDetail_canvas);
    Tap("P_BattleHistoryDetail_canvas/Replay");
    WaitForText("This replay can't be played.");
    TakeErrors();
    Tap("P_BattleHistoryDetail_canvas/m_btnClose");

    PartOf<ScrollGrid>(eUIType::V_Profile_canvas).JumpTo(20);
    backend.On("web player/teamBattleHistoryInfo").Cut().Code(MildError);
    Tap("Single Match");
    Tap("Team Match");
    WaitFor(eUIType::P_NetworkError_canvas);
    Wait(0.7);
    EXPECT_EQ(World::FindByName("m_objMorePageButton")->Get<CanvasGroup>()->alpha, 0) << "it belongs to the old list";
    Tap("Retry");
    DismissError();

    backend.On("web player/singleBattleHistoryInfo").Code(MildError);
    Tap("Show more");
    DismissError();
    backend.On("web player/singleBattleHistoryInfo").Body(HistoryOf(5));
    Tap("Show more");
    WaitForText("Last 40 matches");
    PartOf<ScrollGrid>(eUIType::V_Profile_canvas).JumpTo(25);
    Frames(2);
    EXPECT_FALSE(PlaceOf("Show more"));
}

TEST_F(Profile, RankingLeadsToAnotherPlayerAndBack)
{
    StartInLobby();
    Settings::Set("RankingWebviewOneshot", 1);
    backend.On("web *").Hold();
    Tap("V_Lobby_canvas/Ranking");
    WaitFor(eUIType::V_Ranking_canvas);
    EXPECT_FALSE(Sees("Nobody is ranked")) << "without an answer, nobody knows";
    backend.Release();
    Settle();
    Frames(5);
    Picture("RankingOwnTier");
    EXPECT_TRUE(Sees("Season 1 \n(current)"));
    EXPECT_TRUE(Sees("Your rank"));
    Tap("m_dropDownSeason");
    Picture("RankingSeasons");
    Back();
    Tap("Gold");
    Settle();
    EXPECT_FALSE(Sees("Your rank"));
    Tap("1096");
    WaitForText("Favourite fighters");
    Wait(0.3);
    Picture("RankingDetail");
    UIManager::Instance->ShowSystemMsg("", "A popup covers the panel.", SystemMsgType::Type_OkCancel, {}, {});
    Frames(2);
    Back();
    EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));
    EXPECT_TRUE(Sees("Favourite fighters"));
    Back();
    EXPECT_FALSE(Sees("Favourite fighters"));
    Tap("1096");
    WaitForText("Favourite fighters");
    OpenByTap("View profile", eUIType::V_Profile_canvas);
    Frames(5);
    Picture("ProfileOfAnother");
    EXPECT_FALSE(PlaceOf("m_toggleRepFighter"));
    EXPECT_FALSE(PlaceOf("m_btnNickNamePopup"));
    Back();
    WaitFor(SceneType::Lobby_Ranking);
    WaitForText("1096");
}

TEST_F(Profile, TheRankingOpensAlsoWhereTiersHaveFewerDivisions)
{
    StartInLobby();
    Settings::Set("RankingWebviewOneshot", 1);
    const std::span<const TierProto> all = TableData::TierTable::Iter();
    std::vector<TierProto> tiers(all.begin(), all.end());
    std::erase_if(tiers, [](const TierProto& tier) { return tier.gradeDivision > (tier.gradeTier == 3 ? 1 : 4); });
    TableData::TierTable::SetRows(std::move(tiers));
    OpenByTap("V_Lobby_canvas/Ranking", eUIType::V_Ranking_canvas);
    EXPECT_TRUE(Sees("Your rank"));
    Tap("Gold");
    Settle();
    EXPECT_FALSE(Sees("Your rank"));
}

TEST_F(Profile, MailMovesUpWhenAnEarlierPageIsDeleted)
{
    StartInLobby([](servers::Call& call) {
        for (int32_t post = 0; post < 10; ++post)
            servers::SendPost(call, {.postType = 4, .contentsType = 1, .contentsIndex = 10001, .contentsCount = 100});
    });
    const int64_t money = CurrencyManager::Instance()->FM;
    OpenByTap("V_Lobby_canvas/Mail", eUIType::V_PostBox_canvas);
    Tap("m_btnNextPage");
    WaitForText("2/2");
    Frames(5);
    Picture("MailGifts");
    Tap("m_btnPrevPage");
    Tap("m_btnDeleteAll");
    WaitForText("There is no collected mail to delete.");

    OpenByTap("m_btnRecvAll", eUIType::P_Reward_canvas);
    EXPECT_TRUE(Sees("x1,000"));
    EXPECT_EQ(CurrencyManager::Instance()->FM, money + 1000);
    Tap("P_Reward_canvas/m_btnConfirm");
    Tap("m_btnDeleteAll");
    WaitForText("Welcome to the arena!");
    EXPECT_TRUE(Sees("1/1"));

    OpenByTap("m_btnRecvAll", eUIType::P_Reward_canvas);
    EXPECT_EQ(CurrencyManager::Instance()->FM, money + 6000);
    Tap("P_Reward_canvas/m_btnConfirm");
    Tap("m_btnDeleteAll");
    WaitForText("You have no mail.");
    Settle();
    Back();
    WaitFor(SceneType::Lobby);
}

TEST_F(Profile, MailWhoseReceiptWasLostIsCollectedOnce)
{
    StartInLobby();

    // A server needn't count the mails.
    backend.On("web post/postRead").Body(R"({"postCount": null})");
    OpenByTap("V_Lobby_canvas/Mail", eUIType::V_PostBox_canvas);
    EXPECT_TRUE(Sees("1/1"));
    backend.On("web post/postReceive").LoseReply();
    Tap("m_btnRecvAll");
    Tap("P_NetworkError_canvas/m_buttonOK");
    WaitFor(eUIType::P_Reward_canvas);
    Tap("P_Reward_canvas/m_btnConfirm");
    EXPECT_EQ(CurrencyManager::Instance()->FM, ServerAccount().money.fm);
    Tap("m_btnDeleteAll");
    WaitForText("You have no mail.");
}

TEST_F(Profile, TheLayoutsEditorOpensAfterARetryOrLeadsBack)
{
    StartInLobby();
    backend.On("web player/storageGet").Cut();
    SceneManager::ChangeCurrentScene(SceneType::ControlSetting);
    Tap("Retry");
    WaitFor(eUIType::V_ControlSetting_canvas);
    Tap("m_btnExit");
    WaitFor(SceneType::Lobby);

    backend.On("web player/storageGet").Code(MildError);
    SceneManager::ChangeCurrentScene(SceneType::ControlSetting);
    DismissError();
    WaitFor(SceneType::Lobby);
    WaitUntil("the lobby", [] { return PlaceOf("V_Lobby_canvas/Fight") && PlaceOf("V_TopMenu_canvas/Menu"); });
}

TEST_F(Profile, LayoutIsUnsavedUntilTheServerHasIt)
{
    const auto open = [&] {
        SceneManager::ChangeCurrentScene(SceneType::ControlSetting);
        WaitFor(eUIType::V_ControlSetting_canvas);
    };
    const auto layout = [] {
        return PartOf<UIView_ControlSetting>(eUIType::V_ControlSetting_canvas).CurrentLayout().Serialize();
    };
    StartInLobby();
    open();
    const std::string standard = layout();
    const Vec2 place = PlaceOf("V_ControlSetting_canvas/Guard").value();
    TapAt(place);
    Drag(place, place + Vec2{-150, 150});
    const std::string moved = layout();
    EXPECT_NE(moved, standard);
    Tap("m_btnUndo");
    EXPECT_EQ(layout(), standard);
    Tap("m_btnRedo");

    backend.On("web player/storageSet").Code(MildError);
    Tap("m_btnSave");
    DismissError();
    WaitUntilClosed(eUIType::P_TimeNotice);
    Back();
    Tap("P_SystemPopup/Save");
    WaitFor(SceneType::Lobby);
    open();
    EXPECT_EQ(layout(), moved);

    const Vec2 saved = PlaceOf("V_ControlSetting_canvas/Guard").value();
    TapAt(saved);
    Drag(saved, saved + Vec2{-60, 30});
    Tap("m_btnReset");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitForText("The layout has been reset.");
    EXPECT_EQ(layout(), standard);
}
} // namespace
