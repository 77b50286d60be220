#include "assets/AssetBundleDownloader.h"
#include "engine/system/Application.h"
#include "peers/delivery/DeliveryNetwork.h"
#include "peers/world/Rules.h"

#include <thread>

#include <benchmark/benchmark.h>

// A bundle comes from the local delivery network, is hashed and is stored.
static void DownloadBundle(benchmark::State& state)
{
    constexpr int64_t Size = 16 << 20;
    Application::Start({.headless = true});
    const peers::FileMap files{{"bundle", std::string(Size, 'b')}};
    peers::Rules rules;
    const peers::DeliveryNetwork network(rules, files, 0);
    AssetBundleDownloader downloader(network.Address() + "/bundle", Application::DataFolder() + "/bundle", 60000);
    for (auto _ : state) {
        downloader.DownloadAsync();
        while (!downloader.IsDone())
            std::this_thread::yield();
        if (downloader.LastError != ErrorCode::ERROR_SUCCESS || downloader.DownloadedLength != Size) {
            state.SkipWithError("the download failed");
            break;
        }
    }
    state.SetBytesProcessed(state.iterations() * Size);
    Application::Reset();
}

BENCHMARK(DownloadBundle)->UseRealTime()->Unit(benchmark::kMillisecond);
