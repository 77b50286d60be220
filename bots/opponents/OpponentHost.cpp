#include "bots/opponents/OpponentHost.h"

#include "bots/ClientProcess.h"
#include "bots/Pace.h"
#include "bots/TemporaryFolder.h"
#include "bots/opponents/Opponent.h"
#include "builder/Install.h"
#include "core/ids/tables.h"
#include "data/tables/battle/ModeProto.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "servers/Backend.h"
#include "servers/web/Account.h"
#include "servers/web/ServerTables.h"
#include "servers/web/WebApi.h"

#include <atomic>
#include <chrono>
#include <filesystem>
#include <mutex>
#include <random>
#include <thread>

#include <asio.hpp>
#include <nlohmann/json.hpp>

namespace bots {
namespace opponent_host {
namespace fs = std::filesystem;

// The game comes first, also where it needs all processors.
constexpr int32_t Niceness = 5;

// A start keeps a processor busy for half a second. So several follow each other, and leave the game room for its
// frames.
constexpr std::chrono::milliseconds TimeBetweenStarts{400};

// The folder of all opponents of this program.
class OpponentsFolder {
public:
    // All opponents share the game's files, which each would have to download otherwise.
    explicit OpponentsFolder(const builder::FileMap& files) { builder::Install(files, m_folder.Path() + "/installed"); }

    // Temporary files may be cleaned up while the game is open.
    bool IsThere() const { return fs::exists(m_folder.Path() + "/installed"); }

    // Returns the player's data folder.
    std::string AddPlayer(const std::string& accountId) const
    {
        const std::string data = m_folder.Path() + "/" + accountId;
        fs::create_directory(data);
        for (const char* installed : {"assetbundles", "assetbundles.info"})
            fs::create_symlink(m_folder.Path() + "/installed/" + installed, data + "/" + installed);
        return data;
    }

    std::string EndOfLog(const std::string& accountId) const
    {
        constexpr size_t longest = 1000;
        std::string log;
        Files::Read(LogOf(accountId), log);
        return log.substr(log.size() - std::min(log.size(), longest));
    }

    std::string LogOf(const std::string& accountId) const { return m_folder.Path() + "/" + accountId + "/log.txt"; }

    void RemovePlayer(const std::string& accountId) const
    {
        std::error_code ignored;
        fs::remove_all(m_folder.Path() + "/" + accountId, ignored);
    }

private:
    TemporaryFolder m_folder{"corvane-opponents-"};
};

class OpponentHost : public servers::ComputerPlayers {
public:
    OpponentHost(servers::Backend& backend, OpponentPace pace)
        : m_backend(backend), m_pace(pace), m_tables(backend.Content().tableRows)
    {}

    // Ends the processes on the thread that has started them.
    ~OpponentHost() override
    {
        m_isEnding = true;
        asio::post(m_thread, [this] {
            const std::lock_guard lock(m_processesMutex);
            m_processes.clear();
        });
        m_thread.join();
    }

    std::vector<std::string> Call(int32_t modeIndex, const std::string& forAccountId, size_t count) override
    {
        OpponentTask task = TaskFor(modeIndex, forAccountId);
        std::vector<int32_t> places(m_backend.Content().fighterCount);
        std::iota(places.begin(), places.end(), 0);
        std::ranges::shuffle(places, m_random);

        std::vector<std::string> accountIds;
        for (size_t i = 0; i < count; ++i) {
            const servers::WebApi::Guest guest = m_backend.Web().InviteRival(forAccountId, RivalsInPlay());
            task.seed = static_cast<int32_t>(m_random() % 1'000'000);

            // Nobody picks what a partner or an opponent of the same call picks, while there are enough fighters.
            std::ranges::rotate(places, places.begin() + 1);
            task.picks.assign(places.begin(), places.begin() + (task.isTeamMatch ? 1 : 3));
            m_guests[guest.accountId] = guest.usn;
            accountIds.push_back(guest.accountId);
            asio::post(m_thread, [this, task, guest] { Start(task, guest); });
        }
        return accountIds;
    }

    bool IsLost(const std::string& accountId) override
    {
        const std::lock_guard lock(m_processesMutex);
        const auto process = m_processes.find(accountId);
        return process != m_processes.end() && !(process->second && process->second->IsRunning());
    }

    void Dismiss(const std::string& accountId) override
    {
        if (m_guests.erase(accountId) > 0)
            asio::post(m_thread, [this, accountId] { End(accountId); });
    }

private:
    OpponentTask TaskFor(int32_t modeIndex, const std::string& forAccountId)
    {
        const auto* mode =
            m_tables.Find<ModeProto>("ModeTable", [&](const ModeProto& row) { return row.modeIndex == modeIndex; });
        return {.isTeamMatch = mode && mode->modeType == ModeType::Multi_TeamMatch,
                .rating = m_backend.Web().AccountOf(forAccountId).season.mmr,
                .speed = m_pace == OpponentPace::Fast ? FastPace : 1};
    }

    std::vector<int64_t> RivalsInPlay() const
    {
        std::vector<int64_t> usns;
        for (const auto& [accountId, usn] : m_guests)
            usns.push_back(usn);
        return usns;
    }

    // --- On the thread of the processes ---

    void Start(const OpponentTask& task, const servers::WebApi::Guest& guest)
    {
        if (m_isEnding)
            return;
        std::this_thread::sleep_until(m_nextStart);
        m_nextStart = std::chrono::steady_clock::now() + TimeBetweenStarts;
        std::unique_ptr<ClientProcess> process;
        try {
            process = StartProcess(task, guest);
        } catch (const std::exception& reason) {
            Log::Error("No opponent can be started: {}", reason.what());
        }
        const std::lock_guard lock(m_processesMutex);
        m_processes[guest.accountId] = std::move(process);
    }

    std::unique_ptr<ClientProcess> StartProcess(const OpponentTask& task, const servers::WebApi::Guest& guest)
    {
        if (!m_folder || !m_folder->IsThere())
            m_folder.emplace(m_backend.Content().delivery);
        const std::string data = m_folder->AddPlayer(guest.accountId);
        const std::string settingsFile = data + "/settings-of-servers.json";
        ProgramSettings settings = m_backend.SettingsFor(guest.accountId);
        settings.hostFile = data + "/host.json";
        const nlohmann::json identity = {{"playerId", guest.playerId},
                                         {"channels", {{std::to_string(settings.linkedChannel), "guest"}}}};
        const bool isWritten = Files::Write(settings.hostFile, identity.dump()) == FileError::None;
        if (!isWritten || !settings.Save(settingsFile) || !task.Save(data))
            throw std::runtime_error("the files of an opponent can't be written");
        // Under this name the program can be started even when a build has replaced its file meanwhile.
        return std::make_unique<ClientProcess>(
            std::vector<std::string>{"/proc/self/exe", "--headless", "--settings", settingsFile, "--data", data,
                                     "--opponent"},
            ClientProcessOptions{.output = m_folder->LogOf(guest.accountId), .niceness = Niceness});
    }

    void End(const std::string& accountId)
    {
        std::unique_lock lock(m_processesMutex);
        auto ended = m_processes.extract(accountId);
        lock.unlock();
        const bool hasFailed = ended && ended.mapped() && ended.mapped()->HasFailed();
        ended = {};

        // Without the folder, no opponent has ever been started.
        if (!m_folder)
            return;
        if (hasFailed)
            Log::Warning("An opponent has failed: {}", m_folder->EndOfLog(accountId));
        m_folder->RemovePlayer(accountId);
    }

    servers::Backend& m_backend;
    const OpponentPace m_pace;
    servers::ServerTables m_tables;
    std::mt19937 m_random{std::random_device()()};

    // The user numbers of the rivals who are in play, by their account ids.
    std::map<std::string, int64_t> m_guests;

    // Is set from another thread, and keeps those who wait for their start from it.
    std::atomic<bool> m_isEnding = false;

    std::chrono::steady_clock::time_point m_nextStart;
    std::optional<OpponentsFolder> m_folder;

    // By account. One that couldn't be started is null. The servers' thread looks whether they still run.
    std::map<std::string, std::unique_ptr<ClientProcess>> m_processes;
    std::mutex m_processesMutex;

    // Starts and ends the processes, which takes too long for the servers' thread. They end with it.
    asio::thread_pool m_thread{1};
};
} // namespace opponent_host

std::unique_ptr<servers::ComputerPlayers> HostOpponents(servers::Backend& backend, OpponentPace pace)
{
    return std::make_unique<opponent_host::OpponentHost>(backend, pace);
}
} // namespace bots
