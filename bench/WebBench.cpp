#include "bench/Allocations.h"
#include "data/messages/PlayerMessages.h"
#include "data/model/account/MyInfo.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/inventory/ItemInventory.h"
#include "net/web/Post.h"
#include "net/web/calls/PlayerCalls.h"
#include "phone/DesktopHost.h"
#include "sdk/session/Session.h"
#include "servers/Backend.h"
#include "tests/support/InstalledContent.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

// Returns the profile of a collector: about 100 KB of controllers, jewels and items.
static std::string LargeProfile()
{
    api::AccountProfileResponse profile{.AccountMoney = api::AccountMoney{.fm = 1'000'000}};
    for (int32_t number = 1; number <= 100; ++number) {
        profile.controllerList.push_back(
            {.assetId = number, .tokenId = std::to_string(number), .grade = 1, .level = 1});
        for (const int32_t jewel : {1, 2})
            profile.controllerJewelList.push_back({.assetId = jewel * 1000 + number, .jewelIndex = jewel, .level = 1});
        profile.itemList.push_back({.ItemIndex = 7101 + number % 6, .Qty = number});
    }
    profile.controllerList.resize(117, profile.controllerList.back());
    return WriteJson(profile).dump();
}

// A profile is decrypted, unpacked, parsed and applied.
static void ProfileReply(benchmark::State& state)
{
    servers::Backend backend({.built = &TestContent()});
    StartWithContent();
    const auto host = phone::StartDesktopHost(backend);
    VelquorS::Session::CreateSession();
    MyInfo::CharacterCardManager()->Initialize();
    MyInfo::ItemInventory()->Initialize();

    const auto cipher = VelquorS::Session::Instance()->GetCipherData(VelquorS::CipherType::AES_128_CBC).value();
    const SecureKey key{cipher.secretKey, cipher.aesInitialVector};
    const std::string text = LargeProfile();
    const WebBody reply = WebBody::FromJson(text, &key);
    const auto request = NetworkManager::WEB<WebPipeline>()->CreateJsonRequest(
        "player/profile", "{}", Apply(PlayerCalls::Parse_PlayerProfile, Then<>{}), {.showRetryPopup = false});
    for (auto _ : state)
        request->EndRequest(reply.data, NetworkRequest::kJsonContentTypeCipher, reply.isCompressed);
    if (ControllerItemManager::Instance()->ControllerItemDatas().empty())
        state.SkipWithError("the profile was not applied");
    state.counters["bytes"] = static_cast<double>(text.size());
    Application::Reset();
}

BENCHMARK(ProfileReply)->Unit(benchmark::kMillisecond);

// What the web client costs in a frame in which it has nothing to do.
static void IdleWebClient(benchmark::State& state)
{
    Application::Start({.headless = true});
    Component* web = NetworkManager::WEB<Component>();
    const int64_t before = AllocationCount();
    for (auto _ : state) {
        benchmark::DoNotOptimize(web);
        web->OnFrame();
    }
    const int64_t allocations = AllocationCount() - before;
    state.counters["allocations"] = static_cast<double>(allocations);
    Application::Reset();
}

BENCHMARK(IdleWebClient);
