// What the real-time connection costs, and what the whole outside world costs while nothing happens.
#include "assets/AssetBundleManager.h"
#include "bench/Allocations.h"
#include "engine/system/Application.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/handlers/MatchingPacketHandler.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "net/realtime/transport/CMessageResolver.h"
#include "net/realtime/transport/CVoriRidEventManager.h"
#include "net/realtime/transport/SessionCodec.h"
#include "qa/agent/OruSDK.h"
#include "servers/TestRules.h"
#include "servers/lobby/LobbyServer.h"

#include <benchmark/benchmark.h>

namespace {
// A client that is connected to the local lobby server.
struct ConnectedClient {
    ConnectedClient()
    {
        Application::Start({.headless = true});
        NetworkManager::TCP_UDP()->connect("127.0.0.1", lobby.Port(), SERVER_GROUP::LOBBY_SERVER);
        while (rules.Seen("lobby KEEP_ALIVE").empty())
            Application::Step();
    }

    ~ConnectedClient() { Application::Reset(); }

    servers::TestRules rules;
    servers::LobbyServer lobby{rules};
};

// An input is built, serialised, scrambled, framed and queued on a real socket.
void RealtimeSend(benchmark::State& state)
{
    const ConnectedClient client;
    for (auto _ : state) {
        c2s::Request request;
        request.set_type(c2s::INPUT_KEY_SYNC);
        request.mutable_cn_input_key_sync()->mutable_byte_arr_message()->set_byte_arr_message("abcd");
        NetworkManager::TCP_UDP()->send(request, false, SERVER_GROUP::LOBBY_SERVER);
    }
}

// A frame is cut from the stream, unscrambled, parsed, queued and dispatched. The socket itself is left out. In the
// game, the main thread only dispatches; the rest is done on the sockets' thread.
void RealtimeReceive(benchmark::State& state)
{
    c2s::Response sent;
    sent.set_type(c2s::MATCH_RESPONSE);
    sent.mutable_match_response()->set_waiting_time(5);
    std::string frame;
    VoriRid::CMessageResolver::SendMakePacket(frame, sent.SerializeAsString());

    int64_t handled = 0;
    MatchingPacketHandler handler;
    handler.onMatchResponse = [&](const auto&) { ++handled; };
    Net::PacketHandlerContainer handlers;
    handlers.AddCallback(&handler);

    // A key of zeros costs the same as any other, and leaves the frame readable.
    VoriRid::SessionCodec codec(std::string(16, '\0'));
    VoriRid::CMessageResolver resolver;
    VoriRidEngine::CVoriRidEventManager events;
    for (auto _ : state) {
        resolver.on_receive(frame, [&](std::string& body) {
            auto response = std::make_unique<c2s::Response>();
            const bool isRead = codec.Read(body, *response);
            events.enqueue_network_message(std::move(response), 1);
            return isRead;
        });
        handlers.Dispatch(&Net::IBasePacketHandler::HandlePacket, *events.dequeue_network_message()->response);
    }
    if (handled != int64_t(state.iterations()))
        state.SkipWithError("messages were lost");
}

void StepAndCountAllocations(benchmark::State& state)
{
    Application::Step();
    const int64_t before = AllocationCount();
    for (auto _ : state)
        Application::Step();
    state.counters["allocations"] = double(AllocationCount() - before);
}

// A frame of the engine alone. Subtract it from the next one.
void EmptyFrame(benchmark::State& state)
{
    Application::Start({.headless = true});
    StepAndCountAllocations(state);
    Application::Reset();
}

// A frame in which web queue, connections, downloads and agent have nothing to do.
void IdleOutsideWorld(benchmark::State& state)
{
    Application::Start({.headless = true});
    NetworkManager::WEB();
    NetworkManager::TCP_UDP();
    SceneObject::Create("Assets")->Add<AssetBundleManager>();
    OruSDK::Init();
    StepAndCountAllocations(state);
    Application::Reset();
}
} // namespace

BENCHMARK(RealtimeSend)->Iterations(100'000);
BENCHMARK(RealtimeReceive);
BENCHMARK(EmptyFrame);
BENCHMARK(IdleOutsideWorld);
