#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/time/DateTimeExts.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/model/match/PenaltyManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "lobby/home/LobbyPopupManager.h"
#include "modes/matching/MatchLobbyController.h"
#include "modes/matching/MatchLobbyScene.h"
#include "modes/matching/MatchingController.h"
#include "modes/matching/MatchingPopups.h"
#include "modes/rooms/UIPopup_MakeRoom.h"
#include "modes/single/CanvasUnit_SingleMatchFighter.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "net/realtime/transport/CVoriRidEngineService.h"
#include "platform/RegionSelectorManager.h"
#include "servers/game/GameServer.h"
#include "servers/lobby/LobbyServer.h"
#include "servers/web/Points.h"
#include "servers/web/Trade.h"
#include "tests/support/Journey.h"

#include <thread>
#include <tuple>

#include <google/protobuf/text_format.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {
// The player is alone on the servers. The test sends what an opponent would cause, so any message can come at any time.
struct Matching : Journey {
    // The steps of a single match before its duel.
    enum class Step { Searching, Found, Accepted, WaitingForRoom, Picking, Ready, Ordering };

    static constexpr const char* Me = "P00001";
    static constexpr const char* Rival = "P00099";

    // `text` is a Response in protobuf's text format.
    static std::string Wire(const std::string& text)
    {
        c2s::Response response;
        EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &response)) << text;
        return response.SerializeAsString();
    }

    // Returns when the client has received the message: the frames that follow pass faster than real time.
    void Says(const std::string& subject, const std::string& text = {})
    {
        backend.On(subject).Send(Wire(text));
        backend.AwaitServerThread();
        VoriRidEngine::CVoriRidEngineService::AwaitSocketThread();
    }

    // Does something, and returns the request that it causes.
    c2s::Request Sends(const std::string& subject, const std::function<void()>& action, double seconds = Patience)
    {
        const size_t before = backend.Seen(subject).size();
        action();
        const auto hasArrived = [&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return backend.Seen(subject).size() > before;
        };
        WaitUntil(subject, hasArrived, seconds);
        c2s::Request request;

        // A web call has another body, which no test looks at.
        std::ignore = request.ParseFromString(backend.Seen(subject).back().body);
        return request;
    }

    static std::string User(const std::string& id, const std::string& name, int32_t team, int32_t slot)
    {
        return fmt::format(
            "user_info_list {{ account_id: '{}' nick_name: '{}' team_type: {} team_slot_type: {} tier: 1 }}", id, name,
            team, slot);
    }

    static int32_t Fighter(int32_t place)
    {
        return MyInfo::CharacterCardManager()->characterCardList().at(place)->CharacterCardIndex();
    }

    void Picks(const std::string& id, int32_t slot, int32_t fighter)
    {
        Says("game MATCH_CHARACTER_CHANGE_NOTIFY",
             fmt::format("match_character_change_notify {{ account_id: '{}' "
                         "character_info_list {{ team_slot_type: {} index: {} }} }}",
                         id, slot, fighter));
    }

    void Kicks(const std::string& id, int32_t type)
    {
        Says("game PLAYER_KICK", fmt::format("sn_player_kick {{ account_id: '{}' kick_type: {} }}", id, type));
    }

    // A journey's frames pass faster than real time, so a measured latency would be a matter of chance.
    static void SetLatency(double seconds)
    {
        RegionSelectorManager::Instance()->StopLatencyCheck();
        for (int32_t sample = 0; sample < 20; ++sample)
            RegionSelectorManager::Instance()->GetCurrenctRegionServerInfo()->AddLatencyValue(seconds);
    }

    void AskForMatch(std::string_view mode, double latency = 0.02)
    {
        SetLatency(latency);
        Tap("V_Lobby_canvas/Fight");
        Tap(mode);
        WaitFor(eUIType::P_MatchingConfirm_canvas);
        Tap("m_btnFind");
    }

    void SendToGameServer(int32_t port, int32_t modeIndex = 0)
    {
        Says("lobby MATCH_COMPLETE_NOTIFY",
             fmt::format(
                 "match_complete_notify {{ connect_ip: '127.0.0.1' connect_port: {} room_id: 7 mode_index: {} }}", port,
                 modeIndex));
    }

    void LetIntoGameServer()
    {
        backend.On("game CLIENT_CONNECT_INFO")
            .Body(Wire("type: CLIENT_CONNECT_INFO sa_client_connect_info { session_id: 1 encrypted_key: "
                       "'0123456789abcdef' }"));
    }

    void PlayTo(Step step, std::string_view mode = "Single Match")
    {
        AskForMatch(mode);
        WaitForText("Searching");
        if (step == Step::Searching)
            return;
        Says("lobby MATCH_READY_NOTIFY");
        WaitForText("Match found");
        if (step == Step::Found)
            return;
        EXPECT_TRUE(
            Sends("lobby MATCH_ACCEPT_REQUEST", [&] { Tap("m_btnAccept"); }).match_accept_request().is_accept());
        if (step == Step::Accepted)
            return;
        LetIntoGameServer();
        backend.On("game MATCH_ROOM_ENTER_REQUEST").Never();
        const auto enter = Sends("game MATCH_ROOM_ENTER_REQUEST", [&] { SendToGameServer(backend.Game().Port()); });
        EXPECT_EQ(enter.match_room_enter_request().room_id(), 7);
        WaitFor(eUIType::P_WaitUser_canvas);
        if (step == Step::WaitingForRoom)
            return;
        OpenRoom(User(Me, "Player1", 1, 1) + User(Rival, "Tomasz", 2, 1));
        if (step == Step::Picking)
            return;
        for (int32_t slot = 1; slot <= 3; ++slot) {
            Picks(Me, slot, Fighter(slot - 1));
            Picks(Rival, slot, Fighter(slot + 1));
        }
        WaitUntil("the teams", [] { return !Sees("Choosing"); });
        Picture("V_SingleMatchLobby_canvas");
        Sends("game MATCH_CHANGE_COMPLETE_REQUEST", [&] { Tap("m_btnReady"); });
        Says("game MATCH_CHANGE_COMPLETE_RESPONSE", "match_change_complete_response {}");
        WaitForText("Team locked in");
        if (step == Step::Ready)
            return;
        Says("game MATCH_SELECT_COMPLETE_NOTIFY");
        Says("game MATCH_SELECT_COMPLETE_NOTIFY");
        WaitFor(eUIType::V_SingleMatchReady_canvas);
    }

    void OpenRoom(const std::string& users)
    {
        Says("game MATCH_ROOM_ENTER_RESPONSE", "match_room_enter_response {" + users + "}");
        Says("game MATCH_ROOM_ENTER_NOTIFY");
        WaitUntilClosed(eUIType::P_WaitUser_canvas);
    }

    static std::shared_ptr<Multi_DuelModeModel> DuelModel()
    {
        return dynamic_cast<MatchLobbyScene&>(*SceneManager::currentScene()).Controller->ModelBattle;
    }

    // The web API refuses what comes before the match lobby, and a popup says so.
    void PlayToRefusedLobby()
    {
        constexpr int32_t CodeWithAMessage = 10086;
        PlayTo(Step::Accepted);
        LetIntoGameServer();
        backend.On("web player/cdnVersion").Code(CodeWithAMessage);
        SendToGameServer(backend.Game().Port());
        WaitFor(eUIType::P_SystemPopup);
    }

    void ExpectFreeLobby()
    {
        WaitFor(SceneType::Lobby);
        WaitUntil("the end of the search", [] { return !MatchingController::Matching(); });
        WaitUntil("the fight button", [] { return PlaceOf("V_Lobby_canvas/Fight").has_value(); });
    }

    void RestartFromThePopup()
    {
        WaitForText("Disconnected");
        Tap("Restart");
        ReturnToLobby();
        EXPECT_FALSE(MatchingController::Matching());
    }
};

TEST_F(Matching, ASearchGoesOnWhenTheRivalDeclinesAndEndsWhenThePlayerStopsIt)
{
    StartInLobby();
    PlayTo(Step::Found);
    Picture("MatchFound");
    Tap("m_btnAccept");
    Says("lobby MATCH_ACCEPT_REFUSE_NOTIFY", "match_accept_refuse_notify { result_type: 405 }");
    WaitForText("The match was cancelled");
    WaitUntilClosed(eUIType::P_TimeNotice);
    Picture("V_Matching_canvas");
    Tap("m_unitMatching/Stop");
    Tap("Keep searching");
    EXPECT_TRUE(MatchingController::Matching());
    Tap("m_unitMatching/Stop");
    Tap("P_SystemPopup/m_objOkBtn");
    ExpectFreeLobby();
    EXPECT_FALSE(Sees("Searching"));
}

// A server may refuse a match that it has never offered to the player.
TEST_F(Matching, ARefusalEndsTheSearchOnTheScreenToo)
{
    StartInLobby();
    PlayTo(Step::Searching);
    EXPECT_TRUE(Sees("Searching"));
    Says("lobby MATCH_ACCEPT_REFUSE_NOTIFY", "match_accept_refuse_notify { result_type: 404 }");
    ExpectFreeLobby();
    EXPECT_FALSE(Sees("Searching"));
}

// A match that falls through leads back to the lobby, whose menus may have been hidden when it was found.
TEST_F(Matching, TheSearchStandsInItsPlaceAgainWhenTheLobbyOpensAnew)
{
    StartInLobby();
    PlayTo(Step::Searching);
    const auto place = PlaceOf("m_unitMatching/Stop");
    Tap("m_btnHide");
    Wait(0.3);
    EXPECT_NE(PlaceOf("m_unitMatching/Stop"), place);
    SceneManager::ChangeCurrentScene(SceneType::Achievement);
    WaitFor(SceneType::Achievement);
    SceneManager::ChangeCurrentScene(SceneType::Lobby);
    WaitFor(SceneType::Lobby);
    Wait(0.3);
    EXPECT_EQ(PlaceOf("m_unitMatching/Stop"), place);
}

// A popup that opens now would be closed unread when the match lobby opens.
TEST_F(Matching, WhatGreetsThePlayerWaitsForTheEndOfTheSearch)
{
    StartInLobby([](servers::Call& call) { servers::Give(call, GoodsType::MysteryBox, 1, 2); });
    GreetOnlyWith(GameEntryPopupType::MysteryBoxNoti);
    PlayTo(Step::Found);
    LobbyPopupManager::Instance()->SetLobbyPopup();
    Wait(1);
    EXPECT_FALSE(IsOpen(eUIType::P_MysteryBoxNoti_canvas));
    Says("lobby MATCH_ACCEPT_REFUSE_NOTIFY", "match_accept_refuse_notify { result_type: 404 }");
    WaitFor(eUIType::P_MysteryBoxNoti_canvas);
}

TEST_F(Matching, SilenceDeclinesAndBringsAPenalty)
{
    StartInLobby();
    PlayTo(Step::Found);
    EXPECT_FALSE(Sends("lobby MATCH_ACCEPT_REQUEST", [] {}, 20).match_accept_request().is_accept());
    Says("lobby MATCH_ACCEPT_REFUSE_NOTIFY", "match_accept_refuse_notify { result_type: 427 penalty_time: 600 }");
    WaitForText("You didn't accept a match");
    EXPECT_NEAR(PenaltyManager::PenaltyRemainTime().TotalSeconds(), 600, 5);
    ExpectFreeLobby();
    EXPECT_FALSE(Sees("Match found"));
    WaitUntil("the lobby's countdown", [] { return Sees(PenaltyManager::PenaltyRemainTimeString()); });

    for (const auto& [seconds, text] : {std::pair{60.5, "1 min 1 s"}, {0.5, "1 s"}, {0.0, "Ended"}}) {
        PenaltyManager::SetPenaltyData(DateTimeExts::ServerTimeNow() + TimeSpan::OfSeconds(seconds),
                                       PenaltyType::Dodge);
        EXPECT_EQ(PenaltyManager::PenaltyRemainTimeString(), text);
    }
}

TEST_F(Matching, ARefusedSearchSaysWhy)
{
    StartInLobby();
    SetLatency(0.02);
    const std::pair<c2s::eRESULT_TYPE, const char*> cases[] = {
        {c2s::MATCH_NOT_ROTATION, "not open right now"},
        {c2s::MATCH_PREV_GAME_NOT_FINISH, "has not finished yet"},
        {c2s::MATCH_NOT_ENOUGH_FATIGUE, "enough stamina"},
        {c2s::MATCH_NOT_FIND_MODE, "The search failed"},
    };
    for (const auto& [result, text] : cases) {
        backend.On("lobby MATCH_REQUEST").Code(result);
        MatchingController::RequestMatching(10001);
        Tap("m_btnFind");
        WaitForText(text);
        EXPECT_FALSE(MatchingController::Matching()) << text;
        WaitUntilClosed(eUIType::P_TimeNotice);
    }
}

TEST_F(Matching, ASearchThatFallsIntoAReconnectionEndsWithAWord)
{
    StartInLobby();
    SetLatency(0.02);
    Tap("V_Lobby_canvas/Fight");
    Tap("Single Match");
    WaitFor(eUIType::P_MatchingConfirm_canvas);
    backend.Lobby().CutConnections();
    WaitUntil("the cut", [] { return !NetworkManager::IsConnect(); });
    Tap("m_btnFind");
    WaitForText("The search failed");

    // The choice of a mode is still open, for another attempt.
    Tap("Single Match");
    WaitFor(eUIType::P_MatchingConfirm_canvas);
    Tap("m_btnFind");
    WaitForText("Searching");
}

// The server knows the search, and would offer a match to a player who has been told that there is none.
TEST_F(Matching, ASearchThatIsNotConfirmedInTimeIsCalledOff)
{
    StartInLobby();
    backend.On("lobby MATCH_REQUEST").Hold();
    AskForMatch("Single Match");
    Sends("lobby MATCH_CANCEL_REQUEST", [] {}, 10);
    WaitForText("The search failed");
}

TEST_F(Matching, WhoeverSearchesOverASilentLineHearsOfIt)
{
    StartInLobby();
    PlayTo(Step::Searching);
    backend.On("lobby *").Hold(100);
    WaitForText("The connection to the server was lost.", 20);
}

// The line has fallen silent just before the search, and the player asks for it twice.
TEST_F(Matching, AfterASearchThatFailedOverASilentLineTheNextOneSucceeds)
{
    StartInLobby();
    backend.On("lobby KEEP_ALIVE").Hold(100);
    backend.On("lobby MATCH_REQUEST").Hold(2);
    AskForMatch("Single Match");
    Wait(3);
    Tap("Single Match");
    Tap("m_btnFind");
    WaitForText("The search failed", 3);
    WaitUntil("a new login", [&] { return backend.Seen("lobby LOGIN").size() == 2; });
    Tap("Single Match");
    Tap("m_btnFind");
    WaitForText("Searching");
}

TEST_F(Matching, ALobbyServerThatNeverGreetsIsAskedAgain)
{
    StartAtTitle();
    backend.On("lobby SERVER_USER_CONNECTION").Never();
    bots::EnterLobby(*this);
    WaitUntil("the login", [&] { return !backend.Seen("lobby LOGIN").empty(); }, 15);
    PlayTo(Step::Searching);
}

// The lobby has asked for the season when it was entered, and was refused.
TEST_F(Matching, AMissingSeasonIsAskedForWhenThePlayerWantsToFight)
{
    StartAtTitle();
    backend.On("web player/lobby").Code(10086);
    bots::EnterLobby(*this);
    WaitForText("The request failed");
    Tap("P_SystemPopup/m_objOkBtn");
    PlayTo(Step::Searching);
    EXPECT_TRUE(Sees("Season 1"));
}

// The confirmation may come before the practice is started, or after it.
TEST_F(Matching, APracticeEndsNoSearchBehindThePlayersBack)
{
    StartInLobby();
    for (const bool isConfirmed : {true, false}) {
        SCOPED_TRACE(isConfirmed);
        backend.On("lobby MATCH_REQUEST").Hold();
        Sends("lobby MATCH_REQUEST", [&] { AskForMatch("Single Match"); });
        Tap("Practice");
        WaitFor(eUIType::P_PracticeSelect_canvas);
        if (isConfirmed) {
            backend.rules.Release();
            WaitForText("Searching");
            Tap("START");
            WaitForText("not available while you search");
            WaitUntilClosed(eUIType::P_TimeNotice);
            Back();
            Tap("m_unitMatching/Stop");
            Tap("P_SystemPopup/m_objOkBtn");
            ExpectFreeLobby();
        } else {
            Sends("lobby MATCH_CANCEL_REQUEST", [&] { Tap("START"); });
            WaitFor(SceneType::Multi_Duel);
        }
    }
}

TEST_F(Matching, AnOfferLiesAboveWhateverCoversTheScreen)
{
    StartInLobby();
    PlayTo(Step::Searching);
    Tap("m_unitMatching/Stop");
    WaitForText("Stop searching for a match?");
    Says("lobby MATCH_READY_NOTIFY");
    WaitForText("Match found");
    EXPECT_FALSE(Sees("Stop searching for a match?"));
    Tap("m_btnDeny");
    EXPECT_TRUE(PlaceOf("m_btnDeny")) << "the tap was meant for what the offer has covered";
    Tap("m_btnDeny");
    Says("lobby MATCH_ACCEPT_REFUSE_NOTIFY", "match_accept_refuse_notify { result_type: 405 }");
    WaitForText("The match was cancelled");

    // The shop's answer is still on its way.
    backend.On("web player/cdnVersion").Hold();
    Tap("V_Lobby_canvas/Shop");
    WaitUntil("the busy sign", [] { return UIManager::Instance->bShowLoadingIndicator(); });
    Says("lobby MATCH_READY_NOTIFY");
    WaitForText("Match found");
    Picture("MatchFoundWhileBusy");
    EXPECT_TRUE(Sends("lobby MATCH_ACCEPT_REQUEST", [&] { Tap("m_btnAccept"); }).match_accept_request().is_accept());
    backend.rules.Release();
}

TEST_F(Matching, ASearchThatOnlyTheServerKnowsCanBeStopped)
{
    StartInLobby();
    backend.On("lobby MATCH_REQUEST").Code(c2s::MATCH_ALREADY_MATCHING);
    AskForMatch("Single Match");
    WaitForText("already searching");
    WaitUntilClosed(eUIType::P_TimeNotice);
    Back();
    Tap("m_unitMatching/Stop");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitUntil("the end of the search", [] { return !PlaceOf("m_unitMatching/Stop"); });
}

TEST_F(Matching, AMatchThatIsFoundTooLateForAStopIsWaitedForButNotForEver)
{
    StartInLobby();
    PlayTo(Step::Searching);
    backend.On("lobby MATCH_CANCEL_REQUEST").Code(c2s::MATCH_ALREADY_COMPLETE);
    Tap("m_unitMatching/Stop");
    Tap("P_SystemPopup/m_objOkBtn");
    Wait(5);
    EXPECT_TRUE(MatchingController::Matching());
    WaitForText("The search failed", 40);
    ExpectFreeLobby();
}

TEST_F(Matching, ASlowConnectionIsWarnedOfOrRefused)
{
    StartInLobby();
    AskForMatch("Single Match", 0.2);
    WaitForText("too slow for a match");
    WaitUntilClosed(eUIType::P_TimeNotice);
    Back();
    AskForMatch("Single Match", 0.12);
    WaitFor(eUIType::P_MatchingConfirmBadPing_canvas);
    EXPECT_TRUE(backend.Seen("lobby MATCH_REQUEST").empty());
    Tap("Search anyway");
    WaitForText("Searching");
}

TEST_F(Matching, AGameServerOutOfReachFreesTheLobby)
{
    StartInLobby();
    PlayTo(Step::Accepted);
    SendToGameServer(70000);
    WaitForText("The search failed");
    ExpectFreeLobby();

    // The game server takes its time, and then has no room for this player.
    PlayTo(Step::Accepted);
    backend.On("game CLIENT_CONNECT_INFO").Hold();
    Sends("game CLIENT_CONNECT_INFO", [&] { SendToGameServer(backend.Game().Port()); });
    Back();
    EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup)) << "the question whether to quit the game";
    backend.rules.Release();
    ExpectFreeLobby();

    // Nobody listens on this port.
    PlayTo(Step::Accepted);
    SendToGameServer(1);
    WaitForText("The search failed", 60);
    ExpectFreeLobby();
}

// The port is taken from the start, but listens only after the first attempt.
TEST_F(Matching, ARefusedConnectionIsTriedAgain)
{
    StartInLobby();
    PlayTo(Step::Accepted);
    const int32_t listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    SendToGameServer(ntohs(address.sin_port));
    Frames(3);
    EXPECT_TRUE(MatchingController::Matching());
    listen(listener, 1);
    int32_t connection = -1;
    const auto accepts = [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return (connection = accept(listener, nullptr, nullptr)) >= 0;
    };
    WaitUntil("a second attempt", accepts);
    EXPECT_TRUE(MatchingController::Matching());

    // Nobody answers there, so the search ends all the same.
    WaitForText("The search failed", 40);
    ExpectFreeLobby();
    close(connection);
    close(listener);
}

// Before the match lobby opens, the client asks whether its tables are current, and that can take long.
TEST_F(Matching, AMatchThatIsGoneBeforeItsLobbyOpensLeadsBack)
{
    StartInLobby();
    for (const bool searchGoesOn : {true, false}) {
        SCOPED_TRACE(searchGoesOn);
        PlayTo(Step::Accepted);
        LetIntoGameServer();
        backend.On("web player/cdnVersion").Hold();
        Sends("web player/cdnVersion", [&] { SendToGameServer(backend.Game().Port()); });
        Kicks(Me, c2s::KICK_MATCH_RETRY);
        backend.Game().CutConnections();
        if (searchGoesOn)
            Says("lobby MATCH_ACCEPT_REFUSE_NOTIFY", "match_accept_refuse_notify { result_type: 405 }");
        Wait(1);

        // The match lobby opens, and leads back in the same frame.
        Sends("web battle/battleSingleBattleRead", [&] { backend.rules.Release(); });
        WaitFor(SceneType::Lobby);
        EXPECT_EQ(MatchingController::Matching(), searchGoesOn);
        if (searchGoesOn) {
            Tap("m_unitMatching/Stop");
            Tap("P_SystemPopup/m_objOkBtn");
        }
        ExpectFreeLobby();
    }
}

TEST_F(Matching, AMatchWhoseLobbyCantOpenFreesTheLobby)
{
    StartInLobby();
    PlayToRefusedLobby();
    Tap("P_SystemPopup/m_objOkBtn");
    ExpectFreeLobby();
}

// The answer to the check of the tables can't be read.
TEST_F(Matching, AMatchStandsWhileThePlayerIsAskedToTryAgain)
{
    StartInLobby();
    PlayTo(Step::Accepted);
    LetIntoGameServer();
    backend.On("game MATCH_ROOM_ENTER_REQUEST").Never();
    backend.On("web player/cdnVersion").Body("<html>");
    SendToGameServer(backend.Game().Port());
    WaitFor(eUIType::P_NetworkError_canvas);
    Wait(2);
    Tap("Retry");
    WaitFor(eUIType::P_WaitUser_canvas);
}

// This game server leaves the connection open.
TEST_F(Matching, TheNextMatchIsEnteredAlsoWhenNobodyHasHungUpAfterTheLast)
{
    StartInLobby();
    PlayToRefusedLobby();
    Says("lobby MATCH_ACCEPT_REFUSE_NOTIFY", "match_accept_refuse_notify { result_type: 405 }");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitForText("Searching");
    Says("lobby MATCH_READY_NOTIFY");
    Tap("m_btnAccept");
    LetIntoGameServer();
    SendToGameServer(backend.Game().Port());
    WaitFor(eUIType::P_WaitUser_canvas);
}

TEST_F(Matching, ARoomThatLetsNobodyInLeadsBack)
{
    StartInLobby();
    for (const bool answers : {true, false}) {
        SCOPED_TRACE(answers);
        PlayTo(Step::Accepted);
        LetIntoGameServer();
        if (!answers)
            backend.On("game MATCH_ROOM_ENTER_REQUEST").Never();
        Sends("game MATCH_ROOM_ENTER_REQUEST", [&] { SendToGameServer(backend.Game().Port()); });
        WaitFor(SceneType::Lobby, 50);
        EXPECT_TRUE(Sees("The match was cancelled. You can search again."));
        ExpectFreeLobby();
    }
}

// The second answer would lead to the match lobby once more, and that out of the duel.
TEST_F(Matching, ARepeatedAnswerOfTheGameServerChangesNothing)
{
    StartInLobby();
    PlayTo(Step::Picking);
    const size_t checks = backend.Seen("web player/cdnVersion").size();
    Says("game CLIENT_CONNECT_INFO", "sa_client_connect_info { session_id: 1 encrypted_key: '0123456789abcdef' }");
    Wait(2);
    EXPECT_EQ(backend.Seen("web player/cdnVersion").size(), checks);
    EXPECT_TRUE(SceneManager::IsCurrentScene(SceneType::Multi_SingleMatchLobby));
}

// The record of earlier matches is only read, and the fighters can be picked without it.
TEST_F(Matching, AMatchLobbyOpensWithoutThePlayersRecord)
{
    StartInLobby();
    const std::pair<const char*, const char*> cases[] = {
        {"Single Match", "web battle/battleSingleBattleRead"},
        {"Team Match", "web battle/battleTeamBattleRead"},
    };
    for (const auto& [mode, record] : cases) {
        SCOPED_TRACE(mode);
        backend.On(record).Code(99999);
        PlayTo(Step::WaitingForRoom, mode);
        Settle();
        EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));
        Kicks(Me, 300);
        ExpectFreeLobby();

        backend.On(record).Hold();
        PlayTo(Step::WaitingForRoom, mode);
        WaitUntil("the request", [&] { return backend.Seen(record).size() == 2; });
        EXPECT_FALSE(UIManager::Instance->bShowLoadingIndicator());
        backend.rules.Release();
        Kicks(Me, 300);
        ExpectFreeLobby();
    }
}

TEST_F(Matching, NoWebRequestCoversTheCountdown)
{
    StartInLobby();
    PlayTo(Step::Picking);
    backend.On("web player/profile").Hold().Cut();
    NetworkManager::WEB()->Send_PlayerProfile({});
    NetworkManager::WEB()->Send_PlayerProfile({});
    Wait(1);
    EXPECT_FALSE(UIManager::Instance->bShowLoadingIndicator());
    Picture("MatchLobbyWithSlowAnswers");
    backend.rules.Release();
    Wait(3);
    EXPECT_FALSE(IsOpen(eUIType::P_NetworkError_canvas));

    // The question about the failed request is asked when the player has the time for it.
    Kicks(Me, 300);
    WaitFor(SceneType::Lobby);
    Tap("Retry");
    ExpectFreeLobby();
}

// The server's answers to the first picks are still on their way.
TEST_F(Matching, QuickPicksGetASlotEach)
{
    StartInLobby();
    PlayTo(Step::Picking);
    const std::string change = "game MATCH_CHARACTER_CHANGE_REQUEST";
    std::array<Ref<SceneObject>, 4> cells;
    for (const auto& cell : World::FindAll<CanvasUnit_SingleMatchFighter>())
        if (cell->IsRunning() && cell->index < 4)
            cells[cell->index] = cell->object;
    for (int32_t i = 0; i < 3; ++i) {
        const c2s::Request pick = Sends(change, [&] { Tap(cells[i]); });
        EXPECT_EQ(pick.match_character_change_request().character_info_list(0).team_slot_type(), i + 1);
    }
    Tap(cells[3]);
    Wait(0.5);
    EXPECT_EQ(backend.Seen(change).size(), 3) << "the team is full";

    // A refusal frees the slots again, and so does a server that says nothing.
    Says("game MATCH_CHARACTER_CHANGE_RESPONSE", "match_character_change_response { result_type: 423 }");
    Sends(change, [&] { Tap(cells[3]); });
    Wait(5.5);
    const c2s::Request pick = Sends(change, [&] { Tap(cells[0]); });
    EXPECT_EQ(pick.match_character_change_request().character_info_list(0).team_slot_type(), 1);
}

// With an upgraded pass the account pays for tired fighters, and here it can pay for one.
TEST_F(Matching, OnlyFightersWhoCantBePickedLookTired)
{
    constexpr int32_t PassUpgrade = 201;
    constexpr int32_t Ash = 1;
    constexpr int32_t Bolt = 2;
    StartInLobby([](servers::Call& call) {
        servers::Give(call, GoodsType::Item, PassUpgrade, 1);
        call.account.money.fatigue = 10;
        servers::TireFighters(call, {Ash, Bolt}, 100);
    });
    const auto countTired = [] {
        return std::ranges::count_if(World::FindAll<Text>(), [](const Ref<Text>& label) {
            return label->text == "Tired" && label->object->IsActiveInHierarchy();
        });
    };
    PlayTo(Step::Picking);
    EXPECT_EQ(countTired(), 0);
    Picks(Me, 1, Ash);
    WaitUntil("the pick", [&] { return countTired() > 0; });
    EXPECT_EQ(countTired(), 1);
}

// The time is up, so the player couldn't confirm another team.
TEST_F(Matching, ATeamThatTheServerRefusesLeadsBackAtOnce)
{
    StartInLobby();
    for (const char* mode : {"Single Match", "Team Match"}) {
        SCOPED_TRACE(mode);
        PlayTo(Step::WaitingForRoom, mode);
        OpenRoom(User(Me, "Player1", 1, 1) + User(Rival, "Tomasz", 2, 1));
        for (int32_t slot = 1; slot <= 3; ++slot)
            Picks(Me, slot, Fighter(slot - 1));
        Sends("game MATCH_CHANGE_COMPLETE_REQUEST", [] {}, 40);

        // The server has closed the pick already, and may go on with this team.
        Says("game MATCH_CHANGE_COMPLETE_RESPONSE", "match_change_complete_response { result_type: 408 }");
        Wait(0.5);
        EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));
        Says("game MATCH_CHANGE_COMPLETE_RESPONSE", "match_change_complete_response { result_type: 407 }");
        WaitForText("The match was cancelled");
        Tap("P_SystemPopup/m_objOkBtn");
        ExpectFreeLobby();
    }
}

TEST_F(Matching, ATapOnAnotherModeDoesNotMisleadTheSearch)
{
    StartInLobby();
    backend.On("lobby MATCH_REQUEST").Hold();
    AskForMatch("Team Match");
    Tap("Practice");
    WaitFor(eUIType::P_PracticeSelect_canvas);
    Back();
    backend.rules.Release();
    WaitForText("Searching");
    Says("lobby MATCH_READY_NOTIFY");
    Tap("m_btnAccept");
    LetIntoGameServer();
    SendToGameServer(backend.Game().Port(), 20001);
    WaitFor(SceneType::Multi_TeamMatchLobby);
}

TEST_F(Matching, ALobbyConnectionCutAtAnyStepOffersARestart)
{
    StartInLobby();
    for (const Step step : {Step::Searching, Step::Found, Step::Accepted, Step::Picking}) {
        SCOPED_TRACE(static_cast<int32_t>(step));
        PlayTo(step);
        backend.Lobby().CutConnections();
        WaitForText("Disconnected");

        // A session that went on behind the popup would be offered a match.
        Wait(3);
        EXPECT_FALSE(NetworkManager::IsConnect());
        RestartFromThePopup();
    }
}

TEST_F(Matching, AGameConnectionCutAtAnyStepOffersARestart)
{
    StartInLobby();
    for (const Step step : {Step::WaitingForRoom, Step::Picking, Step::Ready, Step::Ordering}) {
        SCOPED_TRACE(static_cast<int32_t>(step));
        PlayTo(step);
        backend.Game().CutConnections();
        RestartFromThePopup();
    }
}

TEST_F(Matching, WhoeverTheServersSendAwayReadsWhy)
{
    StartInLobby();
    const std::tuple<Step, const char*, const char*> cases[] = {
        {Step::Searching, "lobby SERVER_MAINTENANCE", "under maintenance"},
        {Step::Picking, "lobby LOGIN_DUPLICATION_CLIENT_DISCONNECT", "no longer valid"},
    };
    for (const auto& [step, message, reason] : cases) {
        SCOPED_TRACE(message);
        PlayTo(step);
        Says(message);
        WaitForText(reason);

        // The connections are closed meanwhile.
        Wait(1);
        EXPECT_TRUE(Sees(reason));
        Tap("P_SystemPopup/m_objOkBtn");
        ReturnToLobby();
    }

    // The way to the match lobby and back closes every popup.
    PlayTo(Step::Accepted);
    LetIntoGameServer();
    backend.On("web player/cdnVersion").Hold();
    Sends("web player/cdnVersion", [&] { SendToGameServer(backend.Game().Port()); });
    Says("lobby SERVER_MAINTENANCE");
    WaitForText("under maintenance");
    backend.rules.Release();
    Wait(3);
    EXPECT_TRUE(Sees("under maintenance"));
}

TEST_F(Matching, KicksLeadToTheLobby)
{
    StartInLobby();
    // This server leaves the connection open.
    PlayTo(Step::WaitingForRoom);
    Kicks(Me, c2s::KICK_MATCH_DODGE_PENALTY);
    WaitFor(SceneType::Lobby);
    EXPECT_TRUE(Sees("Your team wasn't complete in time"));
    ExpectFreeLobby();
    EXPECT_FALSE(NetworkManager::IsConnectGameServer());

    PlayTo(Step::Ordering);
    Kicks(Me, c2s::KICK_LOADING_TIMEOUT);
    WaitFor(SceneType::Lobby);
    EXPECT_TRUE(Sees("The match was cancelled. You can search again."));

    PlayTo(Step::Ordering);
    Sends("game LEAVE_ROOM", [&] { Kicks(Rival, 300); });
    WaitForText("Tomasz has left the match");

    // There is only one such popup, and another message may take its place.
    UIManager::Instance->ShowSystemMsg("", "The shop is closed", SystemMsgType::Type_OKONLY, {}, {});
    Tap("P_SystemPopup/m_objOkBtn");
    WaitForText("Tomasz has left the match");
    Tap("P_SystemPopup/m_objOkBtn");
    ExpectFreeLobby();

    // The server searches on for the one who wasn't to blame.
    PlayTo(Step::Picking);
    Back();
    WaitForText("You can't go back");
    Kicks(Me, c2s::KICK_MATCH_RETRY);
    WaitFor(SceneType::Lobby);
    Says("lobby MATCH_RESPONSE", "match_response {}");
    WaitUntil("the stop button", [] { return PlaceOf("m_unitMatching/Stop").has_value(); });
    EXPECT_TRUE(MatchingController::Matching());
}

TEST_F(Matching, TwoTapsSetTheOrder)
{
    StartInLobby();
    PlayTo(Step::Ordering);
    Tap("rightTeamTrunSelector/m_TurnList0/Touch");
    Tap("leftTeamTurnSelector/m_TurnList0/Touch");
    Tap("leftTeamTurnSelector/m_TurnList0/Touch");
    Tap("leftTeamTurnSelector/m_TurnList2/Touch");
    Picture("V_SingleMatchReady_canvas");
    const c2s::Request sent =
        Sends("game MATCH_SEQUENCE_COMPLETE_REQUEST", [&] { Tap("leftTeamTurnSelector/m_TurnList0/Touch"); });
    std::vector<int32_t> order;
    for (const c2s::MatchSequenceInfo& entry : sent.match_sequence_complete_request().match_sequence_list())
        order.push_back(entry.character_order());
    EXPECT_EQ(order, (std::vector{2, 3, 1}));
}

TEST_F(Matching, TheDuelStartsAlsoWhenTheServerSettlesTheOrderFirst)
{
    StartInLobby();
    PlayTo(Step::Ordering);
    const auto model = DuelModel();

    // This server doesn't name the slots, but lists the fighters in their order.
    std::string orders;
    for (int32_t slot = 1; slot <= 3; ++slot)
        for (const auto& [id, turn] : {std::pair(Me, 4 - slot), std::pair(Rival, slot % 3 + 1)})
            orders += fmt::format("match_sequence_list {{ account_id: '{}' character_order: {} }}", id, turn);
    Sends(
        "game LOADING_COMPLETE",
        [&] {
            Says("game MATCH_SEQUENCE_COMPLETE_NOTIFY",
                 "match_sequence_complete_notify { stage_index: 1 " + orders + "}");
        },
        30);
    EXPECT_EQ(model->m_myCharacterSequence, (Multi_DuelModeModel::Sequence{3, 2, 1}));
    EXPECT_EQ(model->m_otherCharacterSequence, (Multi_DuelModeModel::Sequence{2, 3, 1}));
    EXPECT_EQ(model->RightMatchData->GetCharacter(0)->ModelPresetIndex, 1) << "both sides have picked this fighter";
    EXPECT_FALSE(MatchingController::Matching());
}

// The rival's client reads the same notice, and must come to the same orders.
TEST_F(Matching, AnOrderThatTheServerLeavesOutIsThatOfTheSlots)
{
    StartInLobby();
    PlayTo(Step::Ordering);
    const auto model = DuelModel();
    std::string orders;
    for (const int32_t slot : {3, 1, 2})
        orders += fmt::format("match_sequence_list {{ account_id: '{}' team_slot_type: {} character_order: {} }}",
                              Rival, slot, slot % 3 + 1);
    Says("game MATCH_SEQUENCE_COMPLETE_NOTIFY", "match_sequence_complete_notify { stage_index: 1 " + orders + "}");
    WaitFor(SceneType::Multi_Duel);
    EXPECT_EQ(model->m_myCharacterSequence, (Multi_DuelModeModel::Sequence{1, 2, 3}));
    EXPECT_EQ(model->m_otherCharacterSequence, (Multi_DuelModeModel::Sequence{2, 3, 1}));
}

TEST_F(Matching, AChosenOrderGivesWayWhenTheServerNamesNone)
{
    StartInLobby();
    PlayTo(Step::Ordering);
    const auto model = DuelModel();
    Tap("leftTeamTurnSelector/m_TurnList2/Touch");
    Sends("game MATCH_SEQUENCE_COMPLETE_REQUEST", [&] { Tap("leftTeamTurnSelector/m_TurnList0/Touch"); });
    Says("game MATCH_SEQUENCE_COMPLETE_NOTIFY", "match_sequence_complete_notify { stage_index: 1 }");
    WaitFor(SceneType::Multi_Duel);
    EXPECT_EQ(model->m_myCharacterSequence, (Multi_DuelModeModel::Sequence{1, 2, 3}));
}

TEST_F(Matching, ATeamMemberWithoutAPickConfirmsTheServersAndHearsWhoLeaves)
{
    StartInLobby();
    PlayTo(Step::WaitingForRoom, "Team Match");
    OpenRoom(User("A", "Cleo", 1, 1) + User("B", "Dan", 1, 2) + User("C", "Eve", 1, 3) + User("D", "Tomasz", 2, 1) +
             User(Me, "Player1", 2, 2) + User("E", "Mika", 2, 3));
    Picks("A", 1, Fighter(1));
    Picks("D", 6, Fighter(1));
    const c2s::Request pick = Sends("game MATCH_CHARACTER_CHANGE_REQUEST",
                                    [&] { Tap("m_fighterScrollViewHorizontal/CanvasUnit_SingleMatchFighter"); });
    EXPECT_EQ(pick.match_character_change_request().character_info_list(0).team_slot_type(), 2);

    const auto model = DuelModel();
    WaitUntil("the end of the countdown", [&] { return model->RoomState == MatchRoomState::InGame; }, 30);
    EXPECT_TRUE(backend.Seen("game MATCH_CHANGE_COMPLETE_REQUEST").empty());
    Sends("game MATCH_CHANGE_COMPLETE_REQUEST", [&] { Picks(Me, 2, Fighter(0)); });

    Says("game LEAVE_ROOM", "sn_leave_room { account_id: 'C' }");
    WaitForText("Eve has left the match");
    Tap("P_SystemPopup/m_objOkBtn");
    ExpectFreeLobby();
}

TEST_F(Matching, ItsSmallPopupsAnswer)
{
    StartInLobby();
    std::vector<int32_t> answers;
    UIPopup_MatchingControllerNoti::Open([&] { answers.push_back(1); });
    WaitFor(eUIType::P_MatchingControllerNoti_canvas);
    Tap("Search anyway");

    UIPopup_MakeRoom::OpenMakeRoom({});
    EXPECT_EQ(Sends("lobby MAKE_ROOM", [&] { Tap("m_btnMakeRoom"); }).cq_make_room().game_mode(), 2);
    UIPopup_MakeRoom::OpenMakeRoom([&](int32_t room) { answers.push_back(room); });
    Tap("Join a room");
    for (const char* key : {"m_btnBack", "m_btnConfirm", "Key9", "m_btnClear", "Key0", "Key2", "Key3", "Key4", "Key5",
                            "Key6", "Key7", "m_btnConfirm", "m_btnBack", "m_btnConfirm"})
        Tap(std::string("P_NumberPad_canvas/") + key);
    Picture("P_NumberPad_canvas");
    EXPECT_EQ(answers, (std::vector{1, 23456, 2345}));
}

TEST_F(Matching, TheRegionCantChangeDuringASearch)
{
    StartInLobby();
    const auto region = RegionSelectorManager::Instance()->GetCurrenctRegionServerInfo();
    PlayTo(Step::Searching);
    EXPECT_TRUE(Sees("20ms"));
    Tap("V_TopMenu_canvas/Region");
    WaitFor(eUIType::P_RegionSelector_canvas);
    Tap("P_RegionSelector_canvas/Far");
    Tap("P_RegionSelector_canvas/m_btnConfirm");
    WaitForText("not available while you search");
    EXPECT_EQ(RegionSelectorManager::Instance()->GetCurrenctRegionServerInfo(), region);

    // Outside of the lobby the search's bar stands beside the title.
    Back();
    Tap("V_Lobby_canvas/Shop");
    WaitForText("550 Diamonds");
    Wait(0.5);
    Picture("SearchInShop");
}
} // namespace
