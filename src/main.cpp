// The program: reads its arguments, starts the servers and the engine, and opens the first scene.
#include "bots/Unattended.h"
#include "bots/duel/DuelHost.h"
#include "bots/duel/FightRecorder.h"
#include "bots/opponents/Opponent.h"
#include "bots/opponents/OpponentHost.h"
#include "builder/content/Pictures.h"
#include "engine/assets/Media.h"
#include "engine/audio/Mixer.h"
#include "engine/base/KeptLog.h"
#include "engine/base/Log.h"
#include "engine/display/Window.h"
#include "engine/system/Application.h"
#include "phone/DesktopHost.h"
#include "servers/Backend.h"
#include "servers/web/Points.h"
#include "startup/DataFolder.h"
#include "startup/FirstScene.h"
#include "startup/OtherServers.h"

#include <cstdio>
#include <filesystem>
#include <string_view>

namespace {
constexpr std::string_view Usage =
    R"(client [--headless] [--picture FILE] [--settings FILE] [--data FOLDER] [--duel] [--team] [--record-fights]
       [--duellist NAME] [--side SIDE] [--opponent]
  --headless       plays by itself without a window, as where there is no display
  --picture FILE   saves the title screen as a PNG, and ends
  --settings FILE  uses the servers that this file names, and starts none of its own
  --data FOLDER    keeps downloads, settings and accounts there instead of in run-data
  --duel           starts the servers and two clients that can play each other; with --headless they do so by
                   themselves. With DUEL_SEED=NUMBER in the environment their inputs arrive late and in bunches
  --team           with --duel --headless, six clients play a team match instead
  --record-fights  keeps the state of each frame of an online round below the data folder, to compare two clients
  --duellist NAME  plays the part of "one", "two" and so on in such a duel
  --side SIDE      opens the window at the "left" or "right" of the display
  --opponent       plays the match that a file in the data folder describes, against whoever waits for an opponent
)";

struct Arguments {
    bool headless = false;
    bool duel = false;
    bool recordsFights = false;
    bool isOpponent = false;
    bots::MatchMode mode = bots::MatchMode::Single;
    std::string duellist;
    engine::WindowSide side = engine::WindowSide::Middle;
    std::string picture;
    std::string settings;
    std::string data;
};

std::optional<Arguments> ReadArguments(int count, char** words)
{
    Arguments arguments;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        const bool hasValue = i + 1 < count;
        if (word == "--headless")
            arguments.headless = true;
        else if (word == "--duel")
            arguments.duel = true;
        else if (word == "--record-fights")
            arguments.recordsFights = true;
        else if (word == "--opponent")
            arguments.isOpponent = true;
        else if (word == "--team")
            arguments.mode = bots::MatchMode::Team;
        else if (word == "--duellist" && hasValue)
            arguments.duellist = words[++i];
        else if (word == "--side" && hasValue)
            arguments.side =
                words[++i] == std::string_view("left") ? engine::WindowSide::Left : engine::WindowSide::Right;
        else if (word == "--picture" && hasValue)
            arguments.picture = words[++i];
        else if (word == "--settings" && hasValue)
            arguments.settings = words[++i];
        else if (word == "--data" && hasValue)
            arguments.data = words[++i];
        else
            return std::nullopt;
    }

    // The script's new account would reset a person's options and keys.
    if (arguments.data.empty())
        arguments.data = arguments.headless || !arguments.picture.empty() ? "run-data/script" : "run-data";
    return arguments;
}

// A person's new account begins with the tutorial. The script is another player, so it leaves that account alone.
std::unique_ptr<servers::Backend> StartServers(const Arguments& arguments, bool isAttended)
{
    const auto pace = isAttended ? bots::OpponentPace::RealTime : bots::OpponentPace::Fast;
    auto backend = std::make_unique<servers::Backend>(servers::BackendOptions{
        .accountsFile = arguments.data + "/accounts.json",
        .newAccountsPlayTutorial = isAttended,
        .setUpAccount = isAttended ? nullptr : servers::GivePlentyOfPoints,
        .makeComputerPlayers = [pace](servers::Backend& backend) { return bots::HostOpponents(backend, pace); },
    });
    backend->rules.StopRecording();

    const builder::BuiltContent& content = backend->Content();
    fmt::print("content   {} fighters, {} stage{}, {} tables, {} texts\n", content.fighterCount, content.stageCount,
               content.stageCount == 1 ? "" : "s", content.tableCount, content.textCount);
    for (const std::string& warning : content.warnings)
        fmt::print("warning   {}\n", warning);
    fmt::print("servers   {}\n", backend->Addresses());
    return backend;
}

std::unique_ptr<phone::DesktopHost> JoinOtherServers(const std::string& file)
{
    ProgramSettings settings = LoadOtherServers(file);
    if (settings.hostFile.empty())
        settings.hostFile = "host.json";
    return phone::StartDesktopHost(settings);
}

std::optional<uint32_t> DuelSeed()
{
    const char* seed = std::getenv("DUEL_SEED");
    return seed ? std::optional<uint32_t>(std::strtoul(seed, nullptr, 10)) : std::nullopt;
}

int HostDuel(const Arguments& arguments)
{
    const bool hasDisplay = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
    bots::DuelOptions options{.program = std::filesystem::canonical("/proc/self/exe"),
                              .isAttended = hasDisplay && !arguments.headless,
                              .mode = arguments.mode};
    options.data = arguments.data + (options.isAttended ? "/duel" : "/scripted-duel");
    options.lagSeed = DuelSeed();
    const DataFolder data(options.data);
    return bots::HostDuel(options) ? 0 : 1;
}

bool PlayByItself(const Arguments& arguments)
{
    if (arguments.isOpponent)
        return bots::PlayOpponent(arguments.data);
    if (!arguments.duellist.empty())
        return bots::PlayDuellist(arguments.duellist, arguments.mode, DuelSeed());
    if (!arguments.picture.empty())
        return bots::SaveTitle(arguments.picture);
    fmt::print("client    {}plays by itself\n", arguments.headless ? "" : "no display: ");
    return bots::PlayUnattended();
}

int Play(const Arguments& arguments)
{
    const DataFolder data(arguments.data);

    // A build may have replaced the program's file since it was started. This link still leads to its folder.
    const std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    engine::SetFirstWindow(
        {.side = arguments.side, .icon = folder / "content/templates" / (builder::pictures::Face("Ash") + ".png")});
    Application::Start({.content = folder / "application",
                        .data = arguments.data,
                        .headless = arguments.headless || !arguments.picture.empty(),
                        .title = "Corvane"});
    const bool isAttended = engine::internal::HasWindow();
    if (isAttended)
        Application::FollowSystemLanguage();
    if (arguments.isOpponent)
        engine::Media::Skip();
    const auto backend = arguments.settings.empty() ? StartServers(arguments, isAttended) : nullptr;
    const std::unique_ptr<phone::DesktopHost> host =
        backend ? phone::StartDesktopHost(*backend, isAttended ? "one" : "script")
                : JoinOtherServers(arguments.settings);
    std::optional<bots::FightRecorder> recorder;
    if (arguments.recordsFights)
        recorder.emplace(arguments.data);
    OpenFirstScene();

    if (isAttended) {
        fmt::print("client    window {}x{}{}\n", Application::Machine().width, Application::Machine().height,
                   engine::Mixer::IsOpen() ? "" : ", no sound");
        return Application::Run();
    }
    const bool succeeded = PlayByItself(arguments);
    Application::Quit();
    Application::Run();
    return succeeded ? 0 : 1;
}
} // namespace

int main(int count, char** words)
{
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    engine::KeepLogForFailures();
    const std::optional<Arguments> arguments = ReadArguments(count, words);
    if (!arguments) {
        std::fputs(Usage.data(), stderr);
        return 2;
    }
    try {
        return arguments->duel ? HostDuel(*arguments) : Play(*arguments);
    } catch (const DataFolder::Unusable& reason) {
        fmt::print(stderr, "{}\n", reason.what());
        return 1;
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());
        return 1;
    }
}
