#include "bots/duel/FightRecorder.h"

#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/snapshots/GameStateSync.h"
#include "bots/duel/FightState.h"
#include "engine/scene/World.h"

#include <filesystem>
#include <fstream>
#include <map>

namespace bots {
using SyncSimulation::GameStateSync;

static std::string FileOf(const std::string& dataFolder, int32_t round)
{
    return fmt::format("{}/fights/round-{}.txt", dataFolder, round);
}

// A file holds a paragraph for each frame: its number, and what has changed since the frame before.
struct FightRecorder::Recording : std::enable_shared_from_this<Recording> {
    void OnSimulated()
    {
        NetCodeBase& service = *NetCodeManager::GetService();
        const int32_t frame = service.m_currentFrame;
        if (frame == 1)
            BeginRound(service.currentRound + 1);
        if (!file.is_open() || !GameStateSync::IsInstantiated())
            return;
        GameStateSync* snapshots = GameStateSync::Instance();
        if (!snapshots->HasFrame(frame))
            snapshots->SaveCurrentGameState(frame);
        const SyncSimulation::GameState* snapshot = snapshots->StateOf(frame);
        if (!snapshot)
            return;

        // After a rollback, the frames that were guessed never happened.
        uncertain.erase(uncertain.lower_bound(frame), uncertain.end());
        const Character& mine = *service.m_myActiveCharacter;
        const Character& other = *service.m_otherActiveCharacter;
        uncertain.emplace(frame, service.IsMyPosLeft ? FightState(*snapshot, mine, other)
                                                     : FightState(*snapshot, other, mine));
        WriteCertainFrames();
    }

    void BeginRound(int32_t round)
    {
        uncertain.clear();
        written = {};
        file.close();
        file.open(FileOf(dataFolder, round), std::ios::trunc);
    }

    void WriteCertainFrames()
    {
        const NetCodeBase& service = *NetCodeManager::GetService();
        while (!uncertain.empty() && service.HasRealInputs(uncertain.begin()->first)) {
            auto next = uncertain.extract(uncertain.begin());
            file << "frame " << next.key() << '\n' << next.mapped().ChangesSince(written) << '\n';
            written = std::move(next.mapped());
        }
        file.flush();
        if (uncertain.empty() || std::exchange(isWaiting, true))
            return;

        // The round may end without another frame.
        engine::World::Post([recording = weak_from_this()] {
            if (const auto self = recording.lock()) {
                self->isWaiting = false;
                self->WriteCertainFrames();
            }
        });
    }

    std::string dataFolder;
    std::ofstream file;
    std::map<int32_t, FightState> uncertain;
    FightState written;
    bool isWaiting = false;
    Subscription simulated;
};

FightRecorder::FightRecorder(std::string dataFolder) : m_recording(std::make_shared<Recording>())
{
    std::filesystem::create_directories(dataFolder + "/fights");
    m_recording->dataFolder = std::move(dataFolder);
    m_recording->simulated =
        NetCodeBase::simulated.Subscribe([recording = m_recording.get()] { recording->OnSimulated(); });
}

FightRecorder::~FightRecorder() = default;

// --- The comparison ---

using Values = std::map<std::string, std::string>; // by path

// Returns the lines up to the next empty one. They are none at the end of the file, or when the last frame is
// incomplete.
static std::vector<std::string> ReadFrame(std::istream& file)
{
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line); lines.push_back(std::move(line)))
        if (line.empty())
            return lines;
    return {};
}

static void Apply(const std::vector<std::string>& frame, Values& values)
{
    for (const std::string& line : frame) {
        const size_t tab = line.find('\t');
        if (tab != std::string::npos)
            values[line.substr(0, tab)] = line.substr(tab + 1);
        else if (line == "all")
            values.clear();
    }
}

static std::string FirstDifference(const Values& one, const Values& two)
{
    const auto valueIn = [](const Values& values, const std::string& path) {
        const auto found = values.find(path);
        return found == values.end() ? "nothing" : found->second;
    };
    Values all = one;
    all.insert(two.begin(), two.end());

    // Between grabs their animator idles, and each client has loaded at a time of its own.
    constexpr std::string_view idleTime = ".catchInfo.animatorLayer.time";
    for (const auto& [path, value] : all)
        if (!path.ends_with(idleTime) && valueIn(one, path) != valueIn(two, path))
            return fmt::format("{} {} / {}", path, valueIn(one, path), valueIn(two, path));
    return "";
}

static std::string FirstDifference(std::istream&& one, std::istream&& two)
{
    Values values;
    while (true) {
        const std::vector<std::string> frameOne = ReadFrame(one);
        const std::vector<std::string> frameTwo = ReadFrame(two);
        if (frameOne.empty() || frameTwo.empty())
            return "";
        Values valuesOfTwo = frameOne == frameTwo ? Values() : values;
        Apply(frameOne, values);
        if (frameOne == frameTwo)
            continue;
        Apply(frameTwo, valuesOfTwo);
        if (const std::string difference = FirstDifference(values, valuesOfTwo); !difference.empty())
            return fmt::format("{}: {}", frameOne[0], difference);
    }
}

std::string FirstDifference(const std::string& dataFolderOne, const std::string& dataFolderTwo, int32_t rounds)
{
    for (int32_t round = 1; round <= rounds; ++round) {
        const std::string difference =
            FirstDifference(std::ifstream(FileOf(dataFolderOne, round)), std::ifstream(FileOf(dataFolderTwo, round)));
        if (!difference.empty())
            return fmt::format("round {}, {}", round, difference);
    }
    return "";
}

// --- The guarded blows ---

std::array<int32_t, 2> CountGuardedBlows(const std::string& dataFolder, int32_t round, int32_t endFrame)
{
    constexpr std::string_view frameTitle = "frame ";
    std::array<int32_t, 2> blows = {};
    std::string leftGuard;
    std::string rightGuard;
    std::ifstream file(FileOf(dataFolder, round));
    for (std::string line; std::getline(file, line);) {
        if (line.starts_with(frameTitle)) {
            const std::string frame = line.substr(frameTitle.size());
            if (std::stoi(frame) > endFrame)
                break;
            leftGuard = "left.battle.lastGuardFrame\t" + frame;
            rightGuard = "right.battle.lastGuardFrame\t" + frame;
        }
        blows[0] += line == leftGuard;
        blows[1] += line == rightGuard;
    }
    return blows;
}
} // namespace bots
