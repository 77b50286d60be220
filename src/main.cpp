// The program: reads its arguments, starts the engine and opens the first scene.
#include "app/startup/FirstScene.h"
#include "engine/base/Log.h"
#include "engine/display/Display.h"
#include "engine/system/Application.h"
#include "peers/ContentBuilder.h"
#include "peers/Install.h"

#include <cstdio>
#include <filesystem>
#include <string_view>

static constexpr std::string_view Usage = R"(client [--headless] [--picture FILE]
  --headless      without a window, also where there is a display
  --picture FILE  saves what the first second shows as a PNG, and ends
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
    if (picture.empty())
        return Application::Run();

    for (int frame = 0; frame < 60; ++frame)
        Application::Step();
    if (Display::SaveFrame(picture))
        return 0;
    Log::Error("{} can't be written", picture);
    return 1;
}
