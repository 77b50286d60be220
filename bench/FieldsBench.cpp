// Reading and writing rows as tables and web replies bring them.
#include "engine/base/Fields.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

namespace {
struct Reward {
    int32_t skillRewardIndex = 0, rewardGroup = 0, goodsType = 0, contentsIndex = 0, contentsCount = 0,
            contentsLevel = 0, sortOrder = 0;
    int32_t iconFrame = 0, seasonIndex = 0, needRank = 0, needTier = 0, dailyLimit = 0, weeklyLimit = 0;
    int64_t startTime = 0, endTime = 0;
    float rate = 0, bonusRate = 0;
    bool isShown = false;
    std::string nameTag, thumbnailPath;
    FIELDS(Reward, (2, skillRewardIndex), (3, rewardGroup), (4, goodsType), (5, contentsIndex), (6, contentsCount),
           (7, contentsLevel), (8, sortOrder), (9, iconFrame), (10, seasonIndex), (11, needRank), (12, needTier),
           (13, dailyLimit), (14, weeklyLimit), (15, startTime), (16, endTime), (17, rate), (18, bonusRate),
           (19, isShown), (20, nameTag), (21, thumbnailPath))
};

struct Rewards {
    std::vector<Reward> rows;
    FIELDS(Rewards, (1, rows))
};

Rewards Thousand()
{
    Rewards rewards;
    for (int32_t i = 1; i <= 1000; ++i)
        rewards.rows.push_back({i,
                                i / 10,
                                3,
                                10001 + i,
                                i * 100,
                                1,
                                i,
                                1,
                                12,
                                i % 25,
                                i % 5,
                                3,
                                10,
                                1700000000000 + i,
                                1800000000000 + i,
                                0.25f * i,
                                1.5f,
                                true,
                                "Game.Reward." + std::to_string(i) + ".Name",
                                "Images/Reward/icon_reward_" + std::to_string(i)});
    return rewards;
}

void ReadsRowsFromJson(benchmark::State& state)
{
    const Json json = ParseJson(WriteJson(Thousand()).dump());
    for (auto _ : state) {
        Rewards rewards;
        if (!ReadJson(rewards, json))
            state.SkipWithError("not all was read");
    }
    state.SetItemsProcessed(state.iterations() * 1000);
}

BENCHMARK(ReadsRowsFromJson);

void ParsesAndReadsJson(benchmark::State& state)
{
    const std::string text = WriteJson(Thousand()).dump();
    for (auto _ : state) {
        Rewards rewards;
        if (!ReadJson(rewards, ParseJson(text)))
            state.SkipWithError("not all was read");
    }
    state.SetBytesProcessed(state.iterations() * text.size());
    state.SetItemsProcessed(state.iterations() * 1000);
}

BENCHMARK(ParsesAndReadsJson);

void ReadsRowsFromProtobuf(benchmark::State& state)
{
    const Rewards written = Thousand();
    const std::string bytes = WriteProtobuf(&written, *TypeOf<Rewards>());
    for (auto _ : state) {
        Rewards rewards;
        if (!ReadProtobuf(&rewards, *TypeOf<Rewards>(), bytes))
            state.SkipWithError("not all was read");
    }
    state.SetBytesProcessed(state.iterations() * bytes.size());
    state.SetItemsProcessed(state.iterations() * 1000);
}

BENCHMARK(ReadsRowsFromProtobuf);
} // namespace
