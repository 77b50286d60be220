#include "assets/AssetBundleDownloader.h"
#include "core/ids/assets.h"
#include "core/io/PathUtil.h"
#include "engine/base/Files.h"
#include "engine/system/Application.h"
#include "servers/TestRules.h"
#include "servers/delivery/DeliveryNetwork.h"

#include <thread>

#include <benchmark/benchmark.h>

// A bundle comes from the local delivery network, is hashed and is stored. The aim is 200 MB/s. A bundle that replaces
// an older one also measures the disk, as the file system writes it out before it gives up the old one.
static void DownloadBundle(benchmark::State& state, bool replaces)
{
    constexpr int64_t Size = 16 << 20;
    Application::Start({.headless = true});
    const builder::FileMap files{{"bundle", std::string(Size, 'b')}};
    servers::TestRules rules;
    const servers::DeliveryNetwork network(rules, files, 0);
    AssetBundleDownloader downloader(network.Address() + "/bundle", Application::DataFolder() + "/bundle", 60000);
    for (auto _ : state) {
        state.PauseTiming();
        if (!replaces)
            Files::Delete(PathUtil::ConvertFilenameToMD5(downloader.Path));
        state.ResumeTiming();
        downloader.DownloadAsync();
        while (!downloader.IsDone())
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        if (downloader.LastError != ErrorCode::ERROR_SUCCESS || downloader.DownloadedLength != Size) {
            state.SkipWithError("the download failed");
            break;
        }
    }
    state.SetBytesProcessed(state.iterations() * Size);
    Application::Reset();
}

BENCHMARK_CAPTURE(DownloadBundle, New, false)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DownloadBundle, Replacing, true)->UseRealTime()->Unit(benchmark::kMillisecond);
