#include "app/popups/UIPopup_System.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "assets/DownloadManager.h"
#include "core/ids/account.h"
#include "core/ids/goods.h"
#include "core/ids/net.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "data/messages/ControllerMessages.h"
#include "data/messages/HistoryMessages.h"
#include "data/messages/ItemMessages.h"
#include "data/messages/LobbyMessages.h"
#include "data/messages/MasteryMessages.h"
#include "data/messages/PlayerMessages.h"
#include "data/model/achievements/AchievementData.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/goods/Goods.h"
#include "data/model/profile/BattleHistoryData.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/ui/Text.h"
#include "net/UIPopup_NetworkError_canvas.h"
#include "net/web/DownloadRequest.h"
#include "net/web/Post.h"
#include "sdk/session/Session.h"
#include "servers/HttpServer.h"
#include "servers/delivery/DeliveryNetwork.h"
#include "servers/web/Trade.h"
#include "tests/support/WebSession.h"
#include "unused/net/BattleLog.h"

#include <random>

namespace {
struct WebCalls : WebSession {
    void SetUp() override { LogIn(); }

    // Lists the paths that were called from the `first` request on.
    std::string Paths(size_t first) const
    {
        std::string paths;
        const auto seen = backend.Seen("web *");
        for (size_t index = first; index < seen.size(); ++index)
            paths += seen[index].subject.substr(4) + " ";
        return paths;
    }

    size_t CallCount() const { return backend.Seen("web *").size(); }

    static void AwaitErrorPopup() { StepUntil(Controller_NetworkError::IsOpenUI); }

    static void Retry() { Controller_NetworkError::GetUI()->OnClickOK(); }

    static int64_t FM() { return CurrencyManager::Instance()->FM; }

    // What the player sees of the busy indicator.
    static CanvasGroup* Spinner()
    {
        return UIManager::Instance->transform->FindBelow("Busy")->FindBelow("Spinner")->object->Get<CanvasGroup>();
    }

    Then<> Count()
    {
        return {Web(), [this] { ++answered; }};
    }

    int32_t answered = 0;
};

TEST_F(WebCalls, LeaveOneAtATimeAndCompressFromAThousandBytes)
{
    const size_t first = CallCount();
    backend.On("web player/storageSet").Hold();
    Web()->Send_PlayerStorageSet(PlayerStorageType::OptionSetting, std::string(5000, 'x'), Count());
    Web()->SendProfileIconInfo(Count());
    StepUntil([&] { return CallCount() > first; });
    for (int32_t frame = 0; frame < 20; ++frame)
        Application::Step();
    EXPECT_EQ(Paths(first), "player/storageSet ");
    EXPECT_TRUE(Web()->IsRequestLock());
    EXPECT_TRUE(UIManager::Instance->bShowLoadingIndicator());

    // Nobody else can uncover the screen, and the end of a loading screen doesn't either.
    UIManager::Instance->ShowIndicator(false, IndicatorCall::TCP);
    EXPECT_TRUE(UIManager::Instance->bShowLoadingIndicator());
    UIManager::Instance->ShowLoadingScreen(true);
    EXPECT_FALSE(UIManager::Instance->bShowLoadingIndicator());
    UIManager::Instance->ShowLoadingScreen(false);
    EXPECT_TRUE(UIManager::Instance->bShowLoadingIndicator());

    backend.Release();
    Settle();
    EXPECT_EQ(answered, 2);
    EXPECT_EQ(LastRequest("player/storageSet")["Datas"], std::string(5000, 'x'));
    EXPECT_EQ(LastRequest("player/profileIconInfo").size(), 1u);
    EXPECT_FALSE(UIManager::Instance->bShowLoadingIndicator());
}

TEST_F(WebCalls, TheBusyIndicatorTurnsOnWhenOneRequestLeadsToTheNext)
{
    size_t calls = CallCount();
    backend.On("web player/storageSet").Hold();
    Web()->Send_PlayerStorageSet(PlayerStorageType::OptionSetting, "x", {Web(), [] { Web()->SendPostDelete(1, {}); }});
    StepUntil([&] { return CallCount() > calls; });
    for (int32_t frame = 0; frame < 20; ++frame)
        Application::Step(0.05);
    EXPECT_EQ(Spinner()->alpha, 1);
    calls = CallCount();
    backend.Release();
    StepUntil([&] { return CallCount() > calls; });
    EXPECT_EQ(Spinner()->alpha, 1);
    Settle();
}

TEST_F(WebCalls, TheBusyIndicatorDoesntFlashUpAfterSeveralShortRequests)
{
    backend.On("web player/storageSet").Hold();
    backend.On("web post/postDelete").Hold();
    size_t calls = CallCount();
    Web()->Send_PlayerStorageSet(PlayerStorageType::OptionSetting, "x", {Web(), [] { Web()->SendPostDelete(1, {}); }});
    for (int32_t request = 0; request < 2; ++request) {
        StepUntil([&] { return CallCount() > calls; });
        calls = CallCount();
        for (int32_t frame = 0; frame < 5; ++frame)
            Application::Step(0.05);
        EXPECT_EQ(Spinner()->alpha, 0);
        backend.Release();
    }
    Settle();
}

TEST_F(WebCalls, MoneyOfAReplyCountsWithoutItsScreen)
{
    backend.On("web post/postDelete").Body(R"({"ResultCode": 0, "accountMoney": {"fm": 77}})");
    Web()->SendPostDelete(1, {});
    Settle();
    EXPECT_EQ(FM(), 77);

    // The renewal ahead of the refill brings other points than those at the tap.
    int32_t before = 0;
    backend.Web().Change(MyInfo::Account()->AccountID,
                         [](servers::Call& call) { call.account.money.actionPoint = 40; });
    Web()->SendItemInventory(0, {});
    Web()->SendActionPoint(2, 0, 10, {Web(), [&](int32_t points) { before = points; }});
    Settle();
    EXPECT_EQ(before, 40);
}

TEST_F(WebCalls, AFailureHoldsTheQueueUntilThePlayerRetries)
{
    const std::pair<const char*, std::function<void()>> failures[] = {
        {"cut", [&] { backend.On("web player/storageSet").Cut(); }},
        {"silent", [&] { backend.On("web player/storageSet").Never(); }},
        {"offline", [] { Application::Machine().network = Reachability::None; }},
    };
    for (const auto& [what, arrange] : failures) {
        SCOPED_TRACE(what);
        answered = 0;
        arrange();
        const size_t first = CallCount();
        Web()->Send_PlayerStorageSet(PlayerStorageType::OptionSetting, 1, Count());
        Web()->SendProfileIconInfo(Count());
        if (what == std::string_view("silent")) {
            StepUntil([&] { return CallCount() > first; });
            for (int32_t second = 0; second < 21; ++second)
                Application::Step(1);
        }
        AwaitErrorPopup();
        EXPECT_EQ(Paths(first).find("profileIconInfo"), std::string::npos);
        EXPECT_EQ(answered, 0);

        Application::Machine().network = Reachability::LocalNetwork;
        Retry();
        Settle();
        EXPECT_EQ(answered, 2);
        EXPECT_FALSE(Controller_NetworkError::IsOpenUI());
    }
}

TEST_F(WebCalls, AnUndecodableReplyAppliesNothingAndItsRetryWaitsItsTurn)
{
    for (const char* body : {"", "[1]", "{ cut", R"({"ResultCode": "no"})", R"({"itemList": [{"Qty": {}}]})"}) {
        SCOPED_TRACE(body);
        answered = 0;
        CurrencyManager::Instance()->FM = 7;
        const size_t first = CallCount();
        backend.On("web player/profile").Body(body);
        backend.On("web player/profileIconInfo").Hold();
        Web()->Send_PlayerProfile(Count());
        Web()->SendProfileIconInfo({});
        Web()->SendProfileIconFrameInfo({});
        StepUntil([&] { return CallCount() == first + 2 && Controller_NetworkError::IsOpenUI(); });
        EXPECT_EQ(FM(), 7);

        Retry();
        backend.Release();
        Settle();
        EXPECT_EQ(Paths(first), "player/profile player/profileIconInfo player/profile player/profileIconFrameInfo ");
        EXPECT_EQ(answered, 1);
        EXPECT_EQ(FM(), 1'000'000);
    }
}

// Each of these leaves a request without an answer, and the back key locked, unless the question comes again.
TEST_F(WebCalls, AQuestionThatHasLeftTheScreenIsAskedAgain)
{
    const auto fetchFile = [&] {
        const auto count = [this](std::string_view) { ++answered; };
        DownloadRequest::Start(backend.Delivery().Address() + "/common/table/version.vyr", count)->RunByItself();
    };
    const std::pair<const char*, std::function<void()>> failures[] = {
        {"an undecodable reply",
         [&] {
             backend.On("web player/profileIconInfo").Body("a page");
             Web()->SendProfileIconInfo(Count());
         }},
        {"a cut reply",
         [&] {
             backend.On("web player/profileIconInfo").Cut();
             Web()->SendProfileIconInfo(Count());
         }},
        {"a cut download",
         [&] {
             backend.On("delivery */version.vyr").Cut();
             fetchFile();
         }},
    };
    const std::pair<const char*, std::function<void()>> removals[] = {
        {"a change of screen", [] { UIManager::Instance->CloseAllUI(); }},
        {"the second button of another question",
         [] {
             NetworkManager::ClearRetryList();
             Controller_NetworkError::CloseForcely();
         }},
    };
    for (const auto& [what, fail] : failures) {
        for (const auto& [how, remove] : removals) {
            SCOPED_TRACE(fmt::format("{}, {}", what, how));
            answered = 0;
            fail();
            AwaitErrorPopup();
            remove();
            ASSERT_FALSE(Controller_NetworkError::IsOpenUI());
            AwaitErrorPopup();
            Retry();
            StepUntil([&] { return answered == 1 && Web()->IsIdle(); });
            EXPECT_FALSE(NetworkManager::IsResponseWaiting());
            EXPECT_FALSE(NetworkRequest::m_onNetworkError);
            EXPECT_FALSE(Controller_NetworkError::IsOpenUI());
        }
    }
}

TEST_F(WebCalls, ARealTimeRetryIsOfferedAgainToo)
{
    NetworkManager::AddRetry([this] {
        ++answered;
        Controller_NetworkError::Close();
    });
    AwaitErrorPopup();
    UIManager::Instance->CloseAllUI();
    AwaitErrorPopup();
    Retry();
    EXPECT_EQ(answered, 1);
    EXPECT_FALSE(Controller_NetworkError::IsOpenUI());
}

TEST_F(WebCalls, ARefusedVersionCheckRestartsTheGame)
{
    backend.On("web player/cdnVersion").Body(R"({"ResultCode": 777, "ResultMessage": "no"})");
    DownloadManager::Instance()->CheckTableVersion(std::function<void()>([this] { ++answered; }));
    StepUntil([] { return UIManager::Instance->IsOpenUI(eUIType::P_SystemPopup); });
    const Ref<UIManager> ui = UIManager::Instance;
    ui->FindComponent<UIPopup_System>(eUIType::P_SystemPopup)->OnClickOK();
    StepUntil([&] { return !ui; });
    EXPECT_EQ(answered, 0);
}

struct UnderscoreRecord {
    int32_t Count_ = 2;
    FIELDS(UnderscoreRecord, Count_)
};

struct UnderscoreRequest : WEBAPI::WEBRequestBase {
    int32_t Friend_Count_ = 1;
    std::vector<UnderscoreRecord> List_ = {{}};
    FIELDS_OF(UnderscoreRequest, WEBRequestBase, Friend_Count_, List_)
};

TEST_F(WebCalls, NameTheirMembersWithoutUnderscores)
{
    Post("player/underscores", UnderscoreRequest{});
    Settle();
    const Json request = LastRequest("player/underscores");
    EXPECT_EQ(request["FriendCount"], 1);
    EXPECT_EQ(request["List"][0]["Count"], 2);
}

TEST_F(WebCalls, TheAchievementReportAlwaysLetsTheBattleGoOn)
{
    backend.On("web archieve/checkAchievement").Cut().Body("no JSON").Code(1106);
    for (int32_t round = 1; round <= 4; ++round) {
        Web()->SendAchievementUpdate({}, Count());
        Settle();
        EXPECT_EQ(answered, round);
    }
    EXPECT_FALSE(Controller_NetworkError::IsOpenUI());
}

TEST_F(WebCalls, ApplyTheirReplyWhenTheScreenIsGoneOrThrows)
{
    backend.Web().Change("P00001", [](servers::Call& call) { servers::Pay(call, CurrencyType::FM, 1); });
    SceneObject* screen = SceneObject::Create("screen");
    Web()->Send_PlayerProfile({screen, [this] { ++answered; }});
    DestroyNow(screen);
    Web()->SendProfileIconInfo({Web(), [] { throw std::runtime_error("a faulty screen"); }});
    Web()->SendProfileIconInfo(Count());
    Settle();
    EXPECT_EQ(FM(), 999'999);
    EXPECT_EQ(answered, 1);
}

TEST_F(WebCalls, ShowWhatARefusalMeans)
{
    struct Case {
        int32_t code;
        eUIType popup;
        std::string text;
        bool runsOkAction = false;
    };

    const Case cases[] = {
        {1106, eUIType::P_TimeNotice, FormatTag("System.Account_ErrorNotice_SanctionedAccount.Name")},
        {292004, eUIType::P_TimeNotice, FormatTag("BuildSystem.Corvane.AccountWithdrawal.292004.Name")},
        {910201, eUIType::P_SystemPopup,
         FormatTag("System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeFM.01.Name")},
        {550, eUIType::P_SystemPopup, "Something went wrong. (Code \u200B550)", true},
    };
    UIManager& ui = *UIManager::Instance;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.code);
        int32_t refusal = 0;
        bool ranOkAction = false;
        backend.On("web player/profile").Code(c.code);
        Web()->Send_PlayerProfile(Count()).OnRefused({Web(), [&](int32_t code) { refusal = code; }}).OnErrorOk([&] {
            ranOkAction = true;
        });
        StepUntil([&] { return Web()->IsIdle() && ui.IsOpenUI(c.popup); });
        EXPECT_EQ(refusal, c.code);

        const auto labels = ui.FindComponent<UIBase>(c.popup)->object->FindAllBelow<Text>();
        EXPECT_FALSE(c.text.empty());
        EXPECT_TRUE(std::ranges::any_of(labels, [&](const auto& label) { return label->text == c.text; }));
        if (c.runsOkAction)
            ui.FindComponent<UIPopup_System>(c.popup)->OnClickOK();
        else
            ui.CloseUI(c.popup);
        EXPECT_EQ(ranOkAction, c.runsOkAction);
    }
    EXPECT_EQ(answered, 0);
}

TEST_F(WebCalls, ARefusedSessionStartAppliesAndShowsNothing)
{
    for (const int32_t code : {-152, 1600, 140104}) {
        int32_t result = 0;
        NetworkManager::szCertKey = "old";
        backend.On("web session/start").Body(fmt::format(R"({{"ResultCode": {}}})", code));
        GameSession::StartGameSession({Web(), [&](const auto& reply) { result = reply.ResultCode; }});
        Settle();
        EXPECT_EQ(result, code);
        EXPECT_FALSE(GameSession::IsStartedSession());
        EXPECT_EQ(NetworkManager::szCertKey, "old");
        EXPECT_FALSE(UIManager::Instance->IsOpenUI(eUIType::P_SystemPopup));
    }
}

TEST_F(WebCalls, NothingLeavesAfterADuplicateLogin)
{
    backend.On("web player/renew").Code(1610);
    const size_t first = CallCount();
    Web()->SendLobbyRenew();
    Web()->SendProfileIconInfo(Count());
    EXPECT_TRUE(Web()->IsLobbyRenewPending());
    Settle();
    Web()->SendProfileIconInfo(Count());
    Settle();
    EXPECT_EQ(Paths(first), "player/renew ");
    EXPECT_EQ(answered, 0);
    EXPECT_FALSE(Web()->IsLobbyRenewPending());
    StepUntil([] { return UIManager::Instance->IsOpenUI(eUIType::P_SystemPopup); });
}

TEST_F(WebCalls, TheDailyRenewalGoesFirstOnceTheDayHasTurned)
{
    constexpr int64_t Hour = 3'600'000;
    constexpr int64_t Midnight = 20'000 * 24 * Hour;
    GameDefine::SetServerTime(Midnight + 9 * Hour, 0);
    RenewCalls::SetDailyRenewTime(GameDefine::dtServerTimeNow());
    const size_t first = CallCount();
    Web()->SendProfileIconInfo({});
    Settle();

    GameDefine::UpdateServerTime(Midnight + 10 * Hour + 60'000);
    Web()->SendProfileIconFrameInfo({});
    Web()->SendProfileIconInfo({});
    Settle();
    EXPECT_EQ(Paths(first),
              "player/profileIconInfo player/dailyRenew player/profileIconFrameInfo player/profileIconInfo ");
    EXPECT_EQ(backend.Seen("web player/dailyRenew").at(0).body, "{}");
    EXPECT_EQ(MyInfo::Account()->LoginCount, 2);
}

TEST_F(WebCalls, LogRecordsWaitForTheCommonLogAndFunnelStepsGoOnce)
{
    MyInfo::VelquorS_CommonLog.clear();
    const size_t first = backend.Seen("web torvask/send").size();
    Web()->Send_VSL_Funnel(LogCalls::ConvertPvPFunnelType());
    Web()->Send_VSL_Funnel(VelquorFunnelType::FirstPvP);
    Web()->Send_VSL_ChannelConnect("a\"\\\n\1");
    Settle();
    EXPECT_EQ(backend.Seen("web torvask/send").size(), first);
    EXPECT_EQ(LogCalls::ConvertPvPFunnelType(), VelquorFunnelType::SecondPvP);

    MyInfo::VelquorS_CommonLog = "common";
    Web()->InternalResolveVelquorSLogQueue(5);
    Settle();
    const auto records = backend.Seen("web torvask/send");
    ASSERT_EQ(records.size(), first + 2);
    EXPECT_TRUE(records[first].body.starts_with(R"({"pcSeq":5,"id":1,"detailId":10,"totalPlayTime":)"));
    EXPECT_TRUE(records[first].body.ends_with(R"("log":"{\"FunnelType\":15}","commonLog":"common"})"));
    EXPECT_EQ(ParseJson(LastRequest("torvask/send")["log"].get<std::string>())["LinkedChannels"], "a\"\\\n\1");
}

TEST_F(WebCalls, LogRecordsLetAllOthersGoFirst)
{
    MyInfo::VelquorS_CommonLog = "common";
    const size_t first = CallCount();
    Web()->Send_CommonLogUpdate("a");
    Web()->Send_VSL_ChannelConnect("one");
    Web()->Send_VSL_ChannelConnect("two");
    Web()->Send_CommonLogUpdate("b");
    Web()->SendProfileIconInfo({});
    Settle();
    EXPECT_EQ(Paths(first),
              "player/commonLogUpdate player/commonLogUpdate player/profileIconInfo torvask/send torvask/send ");
    EXPECT_EQ(ParseJson(LastRequest("torvask/send")["log"].get<std::string>())["LinkedChannels"], "two");
}

TEST_F(WebCalls, TheRelayLogNumbersItsFightersByDeck)
{
    const auto deck = std::make_shared<CharacterData::TeamDeck>(
        TeamDeckType::Duel, CharacterData::CardList{MyInfo::CharacterCardManager()->GetCharacterCard(2)});
    const auto record = BattleLog::TakeVelquorSLog({}, {.decks = {nullptr, deck}, .damages = {5, 6}}).value();
    EXPECT_EQ(record.Fighter1Info, "0-0-0-0-0-0-0");
    EXPECT_TRUE(record.Fighter4Info.starts_with("2")) << record.Fighter4Info;
    EXPECT_EQ(record.Fighter15Stat, "0-0-0");
    EXPECT_EQ(record.Deck2Damage, 6);
}

TEST_F(WebCalls, ParsersSkipAbsentRecordsAndShapeTheirResults)
{
    // The server knows none of these ids, so its refusals are overwritten too.
    std::vector<size_t> boxCounts;
    backend.On("web controller/minting")
        .Body(R"({"ResultCode": 0, "controllerBox1": {"assetId": 1}, "controllerBox2": {"assetId": 2}})")
        .Body(R"({"ResultCode": 0, "controllerBox1": {"assetId": 3}, "controllerBox2": {"assetId": 4}, "twin": 1})")
        .Body(R"({"ResultCode": 0})");
    for (int32_t round = 0; round < 3; ++round)
        Web()->SendControllerItemMinting(1, 2, {Web(), [&](const auto& boxes) { boxCounts.push_back(boxes.size()); }});

    std::vector<seasonInfo> seasons;
    backend.On("web player/seasonHistoryInfo")
        .Body(R"({"ResultCode": 0, "SeasonInfoList": [{"season": 3, "mmr": 8}, {"season": 9}]})");
    Web()->SendSeasonBattleHistoryInfo(1, 4, {Web(), [&](auto list) { seasons = list; }});

    std::map<std::string, int32_t> versions;
    backend.On("web player/cdnVersion").Body(R"({"VersionList": [{"Key": "table", "Value": "12"},
        {"Key": "TABLE", "Value": "13"}, {"Key": "lang", "Value": "v12"}]})");
    Web()->Send_PlayerCdnVersion({Web(), [&](auto read) { versions = read; }});

    Web()->SendPostDelete(std::vector<int64_t>{12, 34, 56}, {});
    Web()->SendPostReceive(std::vector<int64_t>{}, {});
    Settle();
    EXPECT_EQ(boxCounts, (std::vector<size_t>{1, 2, 0}));

    // A new account owns one box already.
    EXPECT_EQ(ControllerBoxManager::Instance()->ControllerBoxDatas().size(), 4u);
    ASSERT_EQ(seasons.size(), 4u);
    EXPECT_EQ(seasons[1].mmr, 8);
    EXPECT_EQ(versions, (std::map<std::string, int32_t>{{"table", 13}}));
    EXPECT_EQ(LastRequest("post/postDelete")["postNoInfo"], "12,34,56");
    EXPECT_TRUE(backend.Seen("web post/postReceive").empty());
}

TEST_F(WebCalls, TheHeadersAndContentTypesFollowTheWireRules)
{
    using servers::HttpServer;
    std::mutex mutex;
    HttpServer::Request seen;
    HttpServer::Reply next;
    const HttpServer server(0, [&](const HttpServer::Request& request) {
        const std::lock_guard lock(mutex);
        seen = request;
        return next;
    });
    const auto exchange = [&](HttpServer::Reply reply) {
        {
            const std::lock_guard lock(mutex);
            next = std::move(reply);
        }
        int32_t code = -1;
        Post("a/b", BareRequest{},
             OnAnyReply<WEBAPI::WEBResponseBase>([&](const auto& read) { code = read.ResultCode; }),
             {.showRetryPopup = false});
        Settle();
        const std::lock_guard lock(mutex);
        return std::pair(code, seen);
    };
    Web()->SetBaseUrl(server.Address(), "");

    const std::string packed = WebBody::FromJson(R"({"resultcode": 3})" + std::string(1000, ' '), nullptr).data;
    const auto [code, request] = exchange({.body = packed,
                                           .contentType = "Application/JSON ; charset=utf-8",
                                           .headers = {{"encoding", "gzip"}, {"Session-Id", "next"}}});
    EXPECT_EQ(code, 3);
    EXPECT_EQ(request.path, "a/b");
    EXPECT_EQ(request.Header("Accept"), "application/cipher");
    EXPECT_EQ(request.Header("playerId"), VelquorS::Session::Instance()->GetPlayerID());
    EXPECT_EQ(request.Header("BattlePoint") + request.Header("TotalPlayTime") + request.Header("encoding"), "11");

    EXPECT_EQ(exchange({.body = "\x08\x05", .contentType = "vyrorsolen/protobuf"}).first, 5);
    EXPECT_EQ(exchange({.body = "\x08", .contentType = "vyrorsolen/protobuf"}).first, -1);
    EXPECT_EQ(exchange({.body = "{}", .contentType = "text/html"}).first, -1);
    EXPECT_EQ(exchange({.body = "{}", .contentType = "application/cipher"}).first, -1);
    EXPECT_EQ(exchange({.body = "{}", .contentType = "application/json", .headers = {{"encoding", "gzip"}}}).first, -1);
    EXPECT_EQ(exchange({.status = 500, .body = "{}"}).second.Header("Session-Id"), "next");
}

// Returns a value of this type in which every list and optional is filled, and every number is odd in some way.
Json HostileValue(const TypeInfo& type, std::mt19937& dice)
{
    static const Json numbers = {0, 1, 2, -1, 7, 21, 10001, INT32_MAX, INT32_MIN};
    static const Json longNumbers = {0, 1, -1, 1'700'000'000'000, INT64_MAX, INT64_MIN};
    Json value;
    switch (type.kind) {
    case TypeInfo::Kind::Struct:
        value = Json::object();
        for (const Field& field : type.fields())
            if (field.name != "ResultCode" && dice() % 8 != 0)
                value[std::string(field.name)] = HostileValue(*field.type, dice);
        return value;
    case TypeInfo::Kind::List:
        return Json::array({HostileValue(*type.element(), dice), HostileValue(*type.element(), dice)});
    case TypeInfo::Kind::Optional: return HostileValue(*type.element(), dice);
    case TypeInfo::Kind::Bool: return dice() % 2 == 0;
    case TypeInfo::Kind::String: return dice() % 2 ? "{0} %s" : "";
    case TypeInfo::Kind::Int64: return longNumbers[dice() % longNumbers.size()];
    default: return numbers[dice() % numbers.size()];
    }
}

// Under the sanitizers this finds overflows and stray reads in the parsers and in the managers that they feed.
TEST_F(WebCalls, SurviveMutatedReplies)
{
    struct Case {
        std::string path;
        const TypeInfo* reply;
        std::function<void()> send;
    };

    const Case cases[] = {
        {"player/profile", TypeOf<api::AccountProfileResponse>(), [] { Web()->Send_PlayerProfile({}); }},
        {"player/lobby", TypeOf<api::LobbyResponse>(), [] { Web()->Send_PlayerLobby({}); }},
        {"player/renew", TypeOf<api::BaseResponse>(), [] { Web()->Send_PlayerRenew({}); }},
        {"session/create", TypeOf<api::SessionCreateResponse>(), [] { Web()->Send_SessionCreate("", 0, {}); }},
        {"session/start", TypeOf<api::SessionStartResponse>(), [] { GameSession::StartGameSession({}); }},
        {"mastery/info", TypeOf<FighterMasteryInfoResponse>(), [] { Web()->SendFighterMasteryInfo(1, {}); }},
        {"item/rewardBox", TypeOf<ItemRewardBoxResponse>(), [] { Web()->SendRewardBox(23, {}); }},
        {"controller/minting", TypeOf<ControllerItemMintingResponse>(),
         [] { Web()->SendControllerItemMinting(1, 2, {}); }},
        {"player/teamBattleHistoryInfo", TypeOf<TeamBattleHistoryResponse>(),
         [] { Web()->SendTeamBattleHistoryInfo(1, 1, 1, 1, {}); }},
    };
    const char* seed = std::getenv("FUZZ_SEED");
    std::mt19937 dice(seed ? std::atoi(seed) : 1);
    for (int32_t round = 0; round < 20; ++round) {
        for (const Case& c : cases) {
            std::string body = HostileValue(*c.reply, dice).dump();
            if (round % 2)
                body[dice() % body.size()] = static_cast<char>(dice());
            backend.On("web " + c.path).Body(body);
            c.send();
            Settle();
            NetworkManager::ClearRetryList();
        }
    }
    Web()->SendProfileIconInfo(Count());
    Settle();
    EXPECT_EQ(answered, 1);
}

TEST_F(WebSession, RequestsWaitForTheBaseAddress)
{
    StartWithContent();
    host = phone::StartDesktopHost(backend);
    SignIn();
    GameSession::StartGameSession({});
    Web()->SendCheckTran();
    Web()->SetBaseUrl("", "");
    Application::Step();
    EXPECT_FALSE(Web()->IsIdle());

    Web()->SetBaseUrl(backend.Web().Address(), backend.Web().Address() + "/wallet/");
    Settle();
    EXPECT_TRUE(GameSession::IsStartedSession());
    EXPECT_EQ(backend.Seen("web wallet/quilvex/checkTranV2").size(), 1u);
}
} // namespace
