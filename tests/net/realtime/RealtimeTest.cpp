#include "battle/combat/timers/TimerManager.h"
#include "battle/netcode/commands/NetCommandMissing.h"
#include "core/ids/net.h"
#include "data/model/account/MyInfo.h"
#include "engine/system/Clock.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/UIPopup_NetworkError_canvas.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/SimpleInputData.h"
#include "net/realtime/handlers/LobbyServerPacketHandler.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/servers/UserStatemachine.h"
#include "net/realtime/transport/CMessageResolver.h"
#include "net/realtime/transport/CVoriRidEngineService.h"
#include "net/realtime/transport/SessionCodec.h"
#include "platform/RegionSelectorManager.h"
#include "servers/TestRules.h"
#include "servers/lobby/LobbyServer.h"
#include "tests/support/InstalledContent.h"

#include <filesystem>
#include <random>

#include <arpa/inet.h>
#include <unistd.h>

using namespace std::string_literals;
using TCPCommand::Missing::NetCommandMissingRequest;

namespace {
struct Realtime : testing::Test {
    void SetUp() override
    {
        MyInfo::Account()->AccountID = "P00001";
        NetworkManager::SockServerIP = "127.0.0.1";
        NetworkManager::nServerPort = lobby.Port();
        NetworkManager::szCertKey = "good";
    }

    // Runs one frame, and lets the sockets' threads have their turn. Without that, the game's time would run ahead of
    // the servers on a slow machine, and their answers would come too late.
    void Step()
    {
        Application::Step();
        VoriRidEngine::CVoriRidEngineService::AwaitSocketThread();
        lobby.Thread().AwaitTurn();
    }

    // The time limit only ends a test that has failed.
    bool StepUntil(std::function<bool()> isDone)
    {
        const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!isDone()) {
            if (std::chrono::steady_clock::now() > limit)
                return false;
            Step();
        }
        return true;
    }

    bool Awaits(std::string subject, size_t count = 1)
    {
        return StepUntil([&] { return rules.Seen(subject).size() >= count; });
    }

    // Keep-alives start only after a login, and the server can read them only with the agreed key.
    bool LogIn()
    {
        NetworkManager::ConnectLobbyServer();
        return Awaits("lobby KEEP_ALIVE");
    }

    // Runs this much game time.
    void Pass(double seconds, const std::function<void()>& eachFrame = {})
    {
        for (const double end = Clock::RealTime() + seconds; Clock::RealTime() < end;) {
            Step();
            if (eachFrame)
                eachFrame();
        }
    }

    servers::TestRules rules;
    servers::LobbyServer lobby{rules, 0, [](const std::string&, const std::string& key) { return key == "good"; }};
};

// A server whose queue is full, so that an attempt to connect gets no answer.
struct MuteServer {
    MuteServer()
    {
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        auto* name = reinterpret_cast<sockaddr*>(&address);
        socklen_t size = sizeof address;
        bind(sockets[0], name, size);
        listen(sockets[0], 0);
        getsockname(sockets[0], name, &size);
        for (const int guest : sockets | std::views::drop(1))
            connect(guest, name, size);
    }

    MuteServer(const MuteServer&) = delete;

    ~MuteServer() { std::ranges::for_each(sockets, close); }

    int32_t Port() const { return ntohs(address.sin_port); }

    static int Open() { return socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0); }

    sockaddr_in address{};
    std::array<int, 4> sockets{Open(), Open(), Open(), Open()};
};
} // namespace

TEST(RealtimeWire, FramesSurviveACutAtAnyByte)
{
    const std::string stream = "\3\0\0\0abc\0\0\0\0\1\0\7\7z"s;
    for (size_t cut = 0; cut <= stream.size(); ++cut) {
        VoriRid::CMessageResolver resolver;
        std::vector<std::string> bodies;
        for (const std::string& piece : {stream.substr(0, cut), stream.substr(cut)})
            resolver.on_receive(piece, [&](std::string& body) {
                bodies.push_back(body);
                return true;
            });
        EXPECT_EQ(bodies, (std::vector<std::string>{"abc", "", "z"})) << cut;
    }
}

TEST(RealtimeWire, RecordsHaveTheirBytes)
{
    EXPECT_EQ(TCPData::SimpleInputData({1, 0}, 13, 100).m_bytes, (TCPData::SimpleInputData::Bytes{0x35, 0x90, 0x01}));
    const TCPData::SimpleInputData idle({0.00001f, 1}, -1, 4097);
    EXPECT_EQ(std::tuple(idle.JoyStickDirection().x, idle.AnimationState(), idle.SyncFrame()), std::tuple(0.f, -1, 1));

    const std::string bytes = "\3\0\0\0\0\0\0\0\0\0\0\0\1\0\0\0\1A"s;
    NetCommandMissingRequest* request = NetCommandMissingRequest::Instance();
    request->SetData(TCPCommand::Missing::MissingPacketType::CharacterSequence, "A");
    EXPECT_EQ(request->ToBytes(), bytes);
    request->SetData({}, "B");
    EXPECT_EQ(NetCommandBase::ToCommand(bytes + "more"), request);
    EXPECT_EQ(request->SenderAccountID, "A");
    for (size_t size = 0; size < bytes.size(); ++size)
        EXPECT_FALSE(NetCommandBase::ToCommand(bytes.substr(0, size))) << size;
}

TEST(RealtimeWire, MutatedBytesAreReadWithinTheirBounds)
{
    const char* seed = std::getenv("FUZZ_SEED");
    std::mt19937 random(seed ? std::atoi(seed) : 1);
    c2s::Response response;
    response.set_type(c2s::LOSS_PACKET);
    NetCommandMissingRequest* request = NetCommandMissingRequest::Instance();
    request->SetData({}, "P00002");
    response.mutable_sn_loss_packet()->mutable_byte_arr_message()->set_byte_arr_message(request->ToBytes());
    std::string frame;
    VoriRid::CMessageResolver::SendMakePacket(frame, response.SerializeAsString());
    for (int32_t round = 0; round < 2000; ++round) {
        std::string stream = frame + frame;
        stream[random() % stream.size()] = static_cast<char>(random());
        VoriRid::SessionCodec unscrambled("\0"s);
        VoriRid::CMessageResolver().on_receive(stream, [&](std::string& body) {
            const bool isResponse = unscrambled.Read(body, response);
            NetCommandBase::ToCommand(response.sn_loss_packet().byte_arr_message().byte_arr_message());
            EXPECT_LT(request->SenderAccountID.size(), stream.size());
            return isResponse;
        });
    }
}

TEST_F(Realtime, ABrokenConnectionComesBackWithItsSession)
{
    ASSERT_TRUE(LogIn());
    LobbyServerPacketHandler handler;
    size_t resumed = 0;
    handler.ReconnectLobby = [&](const auto& reply) { resumed += reply.result_type() == c2s::SUCCESS; };
    handler.Initialize();

    lobby.CutConnections();
    ASSERT_TRUE(StepUntil([&] { return resumed == 1; }));
    lobby.SendBytes("\xff\xff\0\0"s); // a negative length
    ASSERT_TRUE(StepUntil([&] { return resumed == 2; }));
    Pass(11);
    EXPECT_EQ(rules.Seen("lobby LOGIN").size(), 1u);

    // Not every server knows sessions.
    rules.On("lobby RECONNECT_LOBBY").Never();
    lobby.CutConnections();
    EXPECT_TRUE(Awaits("lobby LOGIN", 2));
}

TEST_F(Realtime, APingIsEchoedWithItsSequence)
{
    ASSERT_TRUE(LogIn());
    c2s::Response ping;
    ping.set_sequence(7);
    rules.On("lobby PING_CHECK").Send(ping.SerializeAsString());
    ASSERT_TRUE(Awaits("lobby PING_CHECK"));
    c2s::Request echo;
    ASSERT_TRUE(echo.ParseFromString(rules.Seen("lobby PING_CHECK")[0].body));
    EXPECT_EQ(echo.sequence(), 7);
}

TEST_F(Realtime, AWrongKeyEndsTheConnection)
{
    NetworkManager::szCertKey = "bad";
    NetworkManager::ConnectLobbyServer();
    ASSERT_TRUE(Awaits("lobby LOGIN"));
    EXPECT_TRUE(StepUntil([] { return !NetworkManager::IsConnect(); }));
}

TEST_F(Realtime, RegionsAreChosenMeasuredAndChanged)
{
    servers::TestRules otherRules;
    servers::LobbyServer other(otherRules);
    const auto far = std::make_shared<RegionSelector::RegionServerInfo>(
        RegionSelector::RegionEntry{.tcpServer = "127.0.0.1", .tcpPort = other.Port(), .serverID = 1});
    const auto home = std::make_shared<RegionSelector::RegionServerInfo>(RegionSelector::RegionEntry{
        .tcpServer = "127.0.0.1", .tcpPort = lobby.Port(), .serverID = 2, .preferredRegionCode = {"kr"}});
    RegionSelectorManager& regions = *RegionSelectorManager::Instance();
    regions.SetRegionServerInfos({far, home});
    regions.RegionServerSelect(99, "KR", "11");
    EXPECT_EQ(regions.SavedRegion(), 2);
    ASSERT_TRUE(LogIn());

    int32_t samples = 0;
    const Subscription counting = far->sampled.Subscribe([&] { ++samples; });
    regions.StartLatencyCheck();
    ASSERT_TRUE(StepUntil([&] { return samples >= 3; }));

    regions.OnClickRegion(1);
    regions.OnClickChangeRegionConfirm();

    // The popup may be open again before the region has answered.
    regions.OnClickRegion(2);
    ASSERT_TRUE(StepUntil([&] { return !otherRules.Seen("lobby LOGIN").empty(); }));
    EXPECT_EQ(regions.SavedRegion(), 1);

    // The lobby's screens connect when they open and find no connection.
    other.CutConnections();
    ASSERT_TRUE(StepUntil([] { return !NetworkManager::IsConnect(); }));
    NetworkManager::ConnectLobbyServer();
    EXPECT_TRUE(StepUntil([&] { return otherRules.Seen("lobby LOGIN").size() == 2; }));
}

// Otherwise a slow machine would be told that its connection is too slow for a match.
TEST_F(Realtime, ARegionsLatencyHoldsNoWaitForAFrame)
{
    const auto region = std::make_shared<RegionSelector::RegionServerInfo>(
        RegionSelector::RegionEntry{.tcpServer = "127.0.0.1", .tcpPort = lobby.Port(), .serverID = 1});
    RegionSelectorManager& regions = *RegionSelectorManager::Instance();
    regions.SetRegionServerInfos({region});
    int32_t samples = 0;
    const Subscription counting = region->sampled.Subscribe([&] { ++samples; });
    regions.StartLatencyCheck();
    for (int32_t frame = 0; samples < 10 && frame < 1000; ++frame) {
        Application::Step(0.2);
        VoriRidEngine::CVoriRidEngineService::AwaitSocketThread();
        lobby.Thread().AwaitTurn();
        VoriRidEngine::CVoriRidEngineService::AwaitSocketThread();
    }
    ASSERT_EQ(samples, 10);
    EXPECT_LT(region->LatencyAverage(), 100);
}

// The program ends without destroying its connections.
TEST(RealtimeThread, EndsBeforeTheStaticsThatItNeeds)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // a program of its own, where no other test has left a thread
    const auto end = [] {
        std::atexit([] {
            const auto count = [] { return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {}); };
            for (int32_t tries = 0; count() > 1; ++tries) { // an ended thread is listed for a moment
                if (tries == 1000)
                    std::_Exit(1);
                usleep(1000);
            }
        });
        SceneObject::Create("Connection")->Add<VoriRidEngine::CVoriRidEngineService>()->connect("", 0);
        std::exit(0);
    };
    EXPECT_EXIT(end(), testing::ExitedWithCode(0), "");
}

// Neither the old region nor the chosen one may hold the player up, or be taken for the other.
TEST_F(Realtime, ARegionThatDoesNotAnswerIsLeftForAnother)
{
    const MuteServer mute;
    const auto region = [](int32_t port, int32_t id) {
        return std::make_shared<RegionSelector::RegionServerInfo>(
            RegionSelector::RegionEntry{.tcpServer = "127.0.0.1", .tcpPort = port, .serverID = id});
    };
    RegionSelectorManager& regions = *RegionSelectorManager::Instance();
    regions.SetRegionServerInfos({region(mute.Port(), 1), region(lobby.Port(), 2)});
    const auto choose = [&](int32_t id) {
        regions.OnClickRegion(id);
        regions.OnClickChangeRegionConfirm();
    };

    regions.RegionServerSelect(1, "", "");
    NetworkManager::ConnectLobbyServer();
    Pass(1);
    choose(2);
    ASSERT_TRUE(StepUntil([&] { return regions.SavedRegion() == 2; }));
    ASSERT_TRUE(Awaits("lobby LOGIN"));

    choose(1);
    Pass(1);
    EXPECT_FALSE(NetworkManager::IsConnect());
    NetworkManager::ConnectLobbyServer();
    EXPECT_TRUE(Awaits("lobby LOGIN", 2));
    EXPECT_EQ(regions.SavedRegion(), 2);

    choose(1);
    Pass(1);
    choose(2);
    EXPECT_TRUE(Awaits("lobby LOGIN", 3));
    EXPECT_EQ(regions.SavedRegion(), 2);

    // The present region answers in the very moment in which it is left.
    NetworkManager::DisconnectLobbyServer();
    Pass(0.05);
    NetworkManager::ConnectLobbyServer();
    while (!NetworkManager::IsConnect())
        VoriRidEngine::CVoriRidEngineService::AwaitSocketThread();
    choose(1);
    Pass(1);
    EXPECT_EQ(regions.SavedRegion(), 2);
}

TEST_F(Realtime, AChosenRegionIsTriedAtOnceHoweverOftenTheLastOneHasFailed)
{
    NetworkManager::nServerPort = 0;
    NetworkManager::ConnectLobbyServer();
    Pass(17);
    NetworkManager::TCP_UDP()->disconnect(SERVER_GROUP::LOBBY_SERVER);
    NetworkManager::TCP_UDP()->ForceReconnectLobbyServer("127.0.0.1", lobby.Port());
    bool isTried = false;
    const auto listening = Log::written.Subscribe(
        [&](LogLevel, const std::string& line) { isTried = isTried || line.ends_with("Reconnect Called"); });
    Pass(1);
    EXPECT_TRUE(isTried);
    EXPECT_TRUE(StepUntil(NetworkManager::IsConnect));
}

TEST_F(Realtime, AnAttemptFailsOnlyOnce)
{
    const Ref<VoriRidEngine::CVoriRidEngineService> service =
        SceneObject::Create("Connection")->Add<VoriRidEngine::CVoriRidEngineService>();
    std::vector<NETWORK_EVENT> reports;
    service->appcallback_on_status_changed = [&](NETWORK_EVENT status, SERVER_GROUP) { reports.push_back(status); };
    service->connect("127.0.0.1", 0);
    ASSERT_TRUE(StepUntil([&] { return !reports.empty(); }));
    service->disconnect();
    Pass(0.2);
    EXPECT_EQ(reports, std::vector{NETWORK_EVENT::fail});

    const MuteServer mute;
    service->connect("127.0.0.1", mute.Port());
    Pass(0.2);
    service->disconnect();
    Pass(0.2);
    EXPECT_EQ(reports, (std::vector{NETWORK_EVENT::fail, NETWORK_EVENT::fail}));

    // By default, the system would go on trying for two minutes.
    service->connect("127.0.0.1", mute.Port());
    EXPECT_TRUE(StepUntil([&] { return reports.size() == 3; }));
}

// The lobby's screen connects again while the login's attempt is still under way. The end of that attempt is queued
// first.
TEST_F(Realtime, AConnectionIsReportedBeforeItsMessages)
{
    const Ref<VoriRidEngine::CVoriRidEngineService> service =
        SceneObject::Create("Connection")->Add<VoriRidEngine::CVoriRidEngineService>();
    std::vector<std::string> reports;
    service->appcallback_on_status_changed = [&](NETWORK_EVENT, SERVER_GROUP) { reports.push_back("status"); };
    service->appcallback_on_message = [&](const c2s::Response&) { reports.push_back("message"); };

    // While a screen changes, all reports wait.
    service->SetEnabled(false);
    service->connect("127.0.0.1", lobby.Port());
    service->connect("127.0.0.1", lobby.Port());
    ASSERT_TRUE(StepUntil([&] { return service->is_connected(); }));
    Pass(0.2);
    service->SetEnabled(true);
    StepUntil([&] { return reports.size() == 2; });
    EXPECT_EQ(reports, (std::vector<std::string>{"status", "message"}));
}

// Here two attempts to connect again fall into one change of screen. Greeted twice, the client would log in twice, and
// the second login ruins the keys.
TEST_F(Realtime, AReplacedConnectionIsHeardNoMore)
{
    CNetworkManager& network = *NetworkManager::TCP_UDP();
    network.HoldMessages(true);
    NetworkManager::ConnectLobbyServer();
    ASSERT_TRUE(StepUntil(NetworkManager::IsConnect));
    Pass(0.2);
    network.ConnectLastTarget(SERVER_GROUP::LOBBY_SERVER);
    ASSERT_TRUE(StepUntil(NetworkManager::IsConnect));
    Pass(0.2);
    network.HoldMessages(false);
    bool staysConnected = true;
    Pass(5, [&] { staysConnected &= NetworkManager::IsConnect(); });
    EXPECT_TRUE(staysConnected);
    EXPECT_EQ(rules.Seen("lobby LOGIN").size(), 1u);
}

// The latency check connects again in every step.
TEST_F(Realtime, AServerThatCantBeReachedIsLoggedOnceUntilAnotherAnswers)
{
    const Ref<VoriRidEngine::CVoriRidEngineService> service =
        SceneObject::Create("Connection")->Add<VoriRidEngine::CVoriRidEngineService>();
    std::atomic<int32_t> lines = 0;
    const Subscription listens = Log::written.Subscribe(
        [&](LogLevel, const std::string& text) { lines += text.find("can't be reached") != text.npos; });
    int32_t reports = 0;
    service->appcallback_on_status_changed = [&](NETWORK_EVENT, SERVER_GROUP) { ++reports; };
    const auto connect = [&](int32_t port) {
        service->connect("127.0.0.1", port);
        return StepUntil([&, before = reports] { return reports > before; });
    };
    EXPECT_TRUE(connect(0) && connect(0) && connect(0));
    EXPECT_EQ(lines, 1);
    EXPECT_TRUE(connect(lobby.Port()) && connect(0));
    EXPECT_EQ(lines, 2);
}

// The lobby server stands in for a game server that never answers the login.
TEST_F(Realtime, AMissingReplyShowsAWaitAndThenOffersARetry)
{
    StartWithInterface();
    NetworkManager::ConnectGameServer("127.0.0.1", lobby.Port(), false);
    ASSERT_TRUE(StepUntil(Controller_NetworkError::IsOpenUI));
    EXPECT_FALSE(Controller_NetworkError::GetUI()->HasButtons());
    NetworkManager::TCP_UDP()->NotifyGameEnd();

    ASSERT_TRUE(StepUntil([] { return NetworkManager::IsResponseWaiting() && Controller_NetworkError::IsOpenUI(); }));
    EXPECT_TRUE(Controller_NetworkError::GetUI()->HasButtons());
    Controller_NetworkError::GetUI()->OnClickOK();
    EXPECT_FALSE(Controller_NetworkError::IsOpenUI()) << "its other button would give up the retry";
    EXPECT_TRUE(Awaits("lobby CLIENT_CONNECT_INFO", 2));
    EXPECT_TRUE(rules.Seen("lobby BATTLE_END").empty());
}

TEST_F(Realtime, ANewConnectionSendsNoKeepAliveBeforeItsLogin)
{
    ASSERT_TRUE(LogIn());
    rules.On("lobby LOGIN").Hold();
    NetworkManager::DisconnectLobbyServer();
    NetworkManager::ConnectLobbyServer();
    ASSERT_TRUE(Awaits("lobby LOGIN", 2));
    const size_t sent = rules.Seen("lobby KEEP_ALIVE").size();
    Pass(7);
    EXPECT_EQ(rules.Seen("lobby KEEP_ALIVE").size(), sent);
}

// The lobby logs in anew when its session is refused, over a connection that sends keep-alives already.
TEST_F(Realtime, ALoginThatFollowsARefusedSessionSilencesTheKeepAlives)
{
    ASSERT_TRUE(LogIn());
    LobbyServerPacketHandler handler;
    handler.ReconnectLobby = [](const auto&) { NetworkManager::TCP_UDP()->RequestLogin(); };
    handler.Initialize();
    rules.On("lobby RECONNECT_LOBBY").Code(c2s::SERVER_INTERNAL_ERROR);
    rules.On("lobby LOGIN").Hold();
    lobby.CutConnections();
    ASSERT_TRUE(Awaits("lobby LOGIN", 2));
    const size_t sent = rules.Seen("lobby KEEP_ALIVE").size();
    Pass(7);
    EXPECT_EQ(rules.Seen("lobby KEEP_ALIVE").size(), sent);
}

// While a scene loads, the servers' messages wait, and the echo among them.
TEST_F(Realtime, AHealthyConnectionSurvivesAPauseDuringALongLoad)
{
    ASSERT_TRUE(LogIn());
    NetworkManager::TCP_UDP()->HoldMessages(true);
    Application::paused.Raise(true);
    Application::paused.Raise(false);
    Pass(7);
    EXPECT_TRUE(NetworkManager::IsConnect());
    NetworkManager::TCP_UDP()->HoldMessages(false);
    Pass(7);
    EXPECT_TRUE(NetworkManager::IsConnect());
}

TEST_F(Realtime, AFightDoublesThePaceOfTheKeepAlives)
{
    ASSERT_TRUE(LogIn());
    const auto sentIn = [&](double seconds, const std::function<void()>& step) {
        const size_t before = rules.Seen("lobby KEEP_ALIVE").size();
        Pass(seconds, step);
        return rules.Seen("lobby KEEP_ALIVE").size() - before;
    };
    EXPECT_NEAR(sentIn(12, [] {}), 4, 1);
    EXPECT_NEAR(sentIn(12, [] { TimerManager::Instance()->LocalUpdate(); }), 8, 1);
}

TEST_F(Realtime, AConnectionThatIsSilentAfterAPauseIsReplaced)
{
    ASSERT_TRUE(LogIn());
    rules.On("lobby KEEP_ALIVE").Hold(100);
    Application::paused.Raise(true);
    Application::paused.Raise(false);
    EXPECT_TRUE(Awaits("lobby LOGIN", 2));
}

TEST_F(Realtime, AfterAReconnectionTheOtherPlayerIsAskedForTheLostStep)
{
    using namespace TCPCommand::Missing;
    using Machine = TCPPackage::UserState::UserStatemachine;

    struct Case {
        const char* what;
        std::optional<StateSequence> answer;
        Machine::Step afterwards;
    };

    const Case cases[] = {
        {"the other is past it", StateSequence::Prev, Machine::Step::CharacterLoading},
        {"the other is at it", StateSequence::Current, Machine::Step::BanPickState},
        {"the other doesn't know it", StateSequence::Unknown, Machine::Step::InitState},
        {"no answer", std::nullopt, Machine::Step::InitState},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        std::vector<std::string> asked;
        Machine machine([&](SERVER_GROUP, int32_t, const std::string&, std::span<const std::string> to) {
            asked.assign(to.begin(), to.end());
        });

        // One envelope holds the parts of all messages, and its type says which of them counts.
        c2s::Response response;
        response.mutable_sa_championship_match_userinfo()->set_first_matching_accountid("P00001");
        response.mutable_sa_championship_match_userinfo()->set_second_matching_accountid("P00002");
        response.mutable_sa_make_room();
        response.mutable_sa_enter_room_request()->set_room_id(7);
        response.mutable_sa_reconnect_pvp_friend()->set_state(c2s::eUSER_STATE(ReconnectState::UserStateRoom));
        auto* answer = TCPCommand::Missing::NetCommandMissingResponse::Instance();
        answer->SetData(MissingPacketType::BanPick, c.answer.value_or(StateSequence::Unknown), "P00002");
        response.mutable_sn_loss_packet()->mutable_byte_arr_message()->set_byte_arr_message(c.answer ? answer->ToBytes()
                                                                                                     : "");
        for (const c2s::MessageType type : {c2s::MATCH_CHAMPIONSHIP, c2s::MAKE_ROOM, c2s::ENTER_ROOM_REQUEST,
                                            c2s::RECONNECT_PVP_FRIEND, c2s::LOSS_PACKET}) {
            response.set_type(type);
            machine.HandlePacket(response);
        }
        for (float waited = 0; waited < 11; waited += Clock::FixedDelta())
            machine.Update();

        EXPECT_EQ(asked, std::vector<std::string>{"P00002"});
        EXPECT_EQ(machine.Current(), c.afterwards);
    }
}
