#pragma once
#include "engine/base/Event.h"
#include "engine/base/Reset.h"
#include "engine/math/Math.h"

namespace engine {
// How the device reaches the internet.
enum class Reachability { None, Carrier, LocalNetwork };

// The system languages by their numbers, each with the culture that it is best known from. Chinese has three: the first
// leaves its script open, and the last two are the simplified and the traditional one.
inline constexpr std::string_view SystemCultures[] = {
    "af-ZA", "ar-DZ", "eu-ES", "be-BY", "bg-BG", "ca-ES", "zh-CN", "cs-CZ", "da-DK", "nl-NL", "en-US",
    "et-EE", "fo-DK", "fi-FI", "fr-FR", "de-DE", "el-GR", "he-IL", "hu-HU", "is-IS", "id-ID", "it-IT",
    "ja-JP", "ko-KR", "lv-LV", "lt-LT", "no-NO", "pl-PL", "pt-PT", "ro-RO", "ru-RU", "sr-RS", "sk-SK",
    "sl-SI", "es-ES", "sv-SE", "th-TH", "tr-TR", "uk-UA", "vi-VN", "zh-CN", "zh-TW",
};

// The machine as the program sees it. These are plain values, which a test may overwrite.
struct Device {
    // The platform is "Android" on a desktop too: the SDKs, the folder of bundles and the store follow from it.
    std::string platform = "Android";
    std::string system = "Android OS 13 / API-33";
    std::string culture = "en-US";

    // The version of the application.
    std::string version;

    // The application's package, and what a phone says about itself. Nothing sets these.
    std::string identifier;
    std::string name;
    std::string model;
    std::string type;
    std::string uniqueId;
    std::string advertisingId;

    // The system's language as an index of SystemCultures; 10 is English.
    int32_t language = 10;
    int32_t memoryMegabytes = 4096;

    // The engine never probes the network. It counts as reachable until a test says otherwise.
    Reachability network = Reachability::LocalNetwork;

    // The size of the screen, in pixels: that of the picture in the window. Change it with Application::SetResolution.
    int32_t width = 1280;
    int32_t height = 720;
    float dotsPerInch = 320;

    // The part of the screen that no notch or rounded corner covers, in pixels.
    Rect safeArea{0, 0, 1280, 720};
    bool fullScreen = false;

    // When this is false, frames and sound stop while the window is minimised.
    bool runsInBackground = true;

    // Whether the device supports textures in the ASTC format.
    bool readsAstc = true;

    // The frames per second that Application::Run aims for; -1 stands for 60. A slower display sets the pace itself.
    int32_t frameRate = -1;

    // The game may set these, but nothing acts on them.
    bool neverSleeps = false;
    int32_t orientation = 0;
    int32_t antiAliasing = 0;
};

// The program as a whole: its start, its main loop, its end, and the services of the operating system.
// Use it from the main thread only.
struct Application {
    struct Options {
        // The folder of the files that the program ships with: "scenes", "resources" and "assetbundles".
        std::string content;

        // The folder that the program may write to. Without one, settings stay in memory.
        std::string data;

        // A headless program opens no window, draws nothing and makes no sound. Everything else works the same.
        bool headless = false;

        // How long every movie lasts. With 0, a movie is over after one frame.
        float movieSeconds = 0;

        // The window's title. Without one, the window bears the program's name.
        std::string title;
    };

    // Opens the window, unless the program is headless. Loads no scene and runs no frame.
    static void Start(Options options);

    // Runs frames in real time until the program quits, then closes the window and returns the exit code.
    // SIGINT, SIGTERM and SIGHUP act like Quit; the same signal a second time ends the program at once.
    static int Run();

    // Runs one frame that lasts `seconds`. In a program that is driven this way, real time and the wall clock advance
    // by the steps alone, so no test has to sleep. Inside a frame, the call only logs an error.
    static void Step(double seconds = 1.0 / 60);

    // Returns at once. At the end of the frame `quitting` is raised, the settings are saved, and Run returns.
    static void Quit();

    // Gives a test a fresh engine: drops all objects, routines, assets and options, and runs every OnReset function.
    // The components' hooks do not run, because what they use may be gone already.
    // Only tests call this, and benchmarks.
    static void Reset();

    // Always true in the client. Code that an authoring tool could share asks before it acts. Nothing calls this yet.
    static bool IsPlaying();

    static Device& Machine();

    // Gives Machine() the language and the culture that the system is set to. Without this call they are English, so
    // that tests and scripts read the same texts everywhere.
    static void FollowSystemLanguage();

    // Returns Options::data. Without one it returns a temporary folder, which is removed when the program ends.
    static std::string DataFolder();

    // Returns the folder "cache" inside the data folder, without creating it. Nothing calls this yet.
    static std::string CacheFolder();

    // Raised with true when the program goes to the background, and with false when it comes back.
    static Event<bool> paused;

    // Raised when the window loses the keyboard focus, unless it is one of two that are played in at the same time.
    static Event<> focusLost;

    // Raised when the window has another size. Machine() then follows it, whatever resolution was set before.
    static Event<> windowResized;

    // Raised once, at the end of the last frame. Settings that a listener changes are still saved.
    static Event<> quitting;

    // Machine() has the new values at once. The window keeps its size, and shows the picture as large as fits.
    // A size of 0 or less is ignored.
    static void SetResolution(int32_t width, int32_t height, bool fullScreen);

    // Opens an http, https, market or mailto URL in the user's browser, never through a shell. Any other URL is
    // refused with a warning. Without a window nothing opens.
    static void OpenAddress(const std::string& url);

    // Without a window, the clipboard is private to the program.
    static void SetClipboard(std::string text);
    static std::string Clipboard();

    // Shakes the gamepads that play in the window.
    static void Vibrate(int32_t milliseconds);
};
} // namespace engine
