// The program: reads its arguments, starts the engine and opens the first scene.
#include "app/startup/FirstScene.h"
#include "engine/base/Log.h"
#include "engine/display/Display.h"
#include "engine/display/Window.h"
#include "engine/system/Application.h"
#include "peers/ContentBuilder.h"
#include "peers/Install.h"
#include "peers/Player.h"
#include "peers/PracticeTour.h"

#include <cstdio>
#include <filesystem>
#include <string_view>

static constexpr std::string_view Usage = R"(client [--headless] [--picture FILE]
  --headless      plays practice from scripted input without a window, as where there is no display
  --picture FILE  saves the first screen as a PNG, and ends
)";

// Builds the content, puts it where the downloads would leave it, and opens the first scene.
static bool StartGame(const Application::Options& options)
{
    try {
        const peers::BuiltContent content = peers::BuildContent();
        peers::Install(content.delivery, options.data);
        Application::Start(options);
        OpenFirstScene(peers::StartInstalled(content.delivery));
        return true;
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());
        return false;
    }
}

static bool SaveFirstScreen(peers::Player& player, const std::string& picture)
{
    player.WaitFor(SceneType::Lobby);
    player.Wait(0.5);
    if (Display::SaveFrame(picture))
        return true;
    Log::Error("{} can't be written", picture);
    return false;
}

// Without a window nobody can play, so a script does. Any error in the log fails the run.
static bool RunUnattended(const std::string& picture)
{
    peers::Player player;
    try {
        if (!picture.empty())
            return SaveFirstScreen(player, picture);
        peers::PlayPractice(player);
    } catch (const peers::Player::Stuck& stuck) {
        Log::Error("{}", stuck.what());
    }
    const bool isSound = player.TakeErrors().empty();
    if (isSound)
        std::puts("Practice was started, fought and left from scripted input.");
    return isSound;
}

int main(int count, char** arguments)
{
    const std::filesystem::path program = std::filesystem::canonical("/proc/self/exe");
    Application::Options options{
        .content = program.parent_path() / "application", .data = "run-data", .title = "Corvane"};
    std::string picture;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "--headless") {
            options.headless = true;
        } else if (argument == "--picture" && i + 1 < count) {
            picture = arguments[++i];
            options.headless = true;
        } else {
            std::fputs(Usage.data(), stderr);
            return 2;
        }
    }

    if (!StartGame(options))
        return 1;
    if (engine::internal::HasWindow())
        return Application::Run();

    const bool succeeded = RunUnattended(picture);
    Application::Quit();
    Application::Run();
    return succeeded ? 0 : 1;
}
