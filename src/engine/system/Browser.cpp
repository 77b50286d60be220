#include "engine/system/Browser.h"

#include "engine/base/Log.h"
#include "engine/base/Reset.h"
#include "engine/base/Systems.h"
#include "engine/display/Window.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"

#include <cstring>
#include <vector>

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine {
namespace {
// A running xdg-open. It can last as long as the browser.
struct Opener {
    pid_t process = 0;
    double start = 0; // seconds of real time
    std::function<void()> failed;
};

std::vector<Opener> s_openers;

// The processes are still waited for.
const bool s_resetsOpeners = OnReset([] {
    for (Opener& opener : s_openers)
        opener.failed = nullptr;
});

bool IsPage(const std::string& url)
{
    return url.starts_with("https://") || url.starts_with("http://");
}

// Returns 0 or the error's number. The browser outlives the game, so it gets a session of its own, and none of the
// game's files and sockets.
int StartOpener(const std::string& url, pid_t& process)
{
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    for (const int standard : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        posix_spawn_file_actions_addopen(&files, standard, "/dev/null", O_RDWR, 0);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);

    std::string program = "xdg-open";
    std::string address = url;
    char* const arguments[] = {program.data(), address.data(), nullptr};
    const int error = posix_spawnp(&process, program.c_str(), &files, &attributes, arguments, environ);
    posix_spawn_file_actions_destroy(&files);
    posix_spawnattr_destroy(&attributes);
    return error;
}

// Addresses come from servers: one of a file or a program would be opened just as willingly.
void Open(const std::string& url, bool isAllowed, std::function<void()> failed)
{
    Opener opener{.start = Clock::RealTime(), .failed = std::move(failed)};
    if (!isAllowed) {
        Log::Warning("An address that is none of the web is not opened");
    } else if (!internal::HasWindow()) {
        return;
    } else if (const int error = StartOpener(url, opener.process)) {
        Log::Warning("xdg-open can't be started: {}", std::strerror(error));
    } else {
        s_openers.push_back(std::move(opener));
        return;
    }
    if (opener.failed)
        opener.failed();
}
} // namespace

void Application::OpenAddress(const std::string& url)
{
    Open(url, IsPage(url) || url.starts_with("market://") || url.starts_with("mailto:"), nullptr);
}

void OpenInBrowser(const std::string& url, std::function<void()> failed)
{
    Open(url, IsPage(url), std::move(failed));
}

void CollectBrowsers()
{
    // An error that comes later is the browser's own: the page was open by then.
    constexpr double LongestStart = 10; // seconds

    std::vector<std::function<void()>> failures;
    std::erase_if(s_openers, [&](Opener& opener) {
        int status = 0;
        const pid_t ended = waitpid(opener.process, &status, WNOHANG);
        if (ended == 0)
            return false;
        const bool isOpen = ended < 0 || status == 0 || Clock::RealTime() - opener.start > LongestStart;
        if (!isOpen) {
            Log::Warning("xdg-open has failed with the status {}", status);
            if (opener.failed)
                failures.push_back(std::move(opener.failed));
        }
        return true;
    });
    for (const std::function<void()>& failed : failures)
        failed();
}
} // namespace engine
