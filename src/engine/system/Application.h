#pragma once
#include "engine/base/Event.h"
#include "engine/base/Reset.h"
#include "engine/math/Math.h"

namespace engine {
enum class Reachability { None, Carrier, LocalNetwork };

// The machine as the program sees it. Plain values: a test may put in others.
struct Device {
    std::string platform = "Android", system = "Android OS 13 / API-33", culture = "en-US";
    std::string version, identifier, name, model, type, uniqueId, advertisingId;
    int32_t language = 10, memoryMegabytes = 4096;
    Reachability network = Reachability::LocalNetwork;
    int32_t width = 1280, height = 720; // of the screen, in pixels
    float dotsPerInch = 320;
    Rect safeArea{0, 0, 1280, 720};
    bool fullScreen = false, neverSleeps = false, runsInBackground = true, readsAstc = true;
    int32_t frameRate = -1, orientation = 0, antiAliasing = 0; // frameRate -1: as the display wants it
};

struct Application {
    struct Options {
        std::string content, data; // folders: what ships with the program, what it may write
        bool headless = false;
        float movieSeconds = 0;
    };

    static void Start(Options options);          // opens no scene
    static int Run();                            // frames in real time, until Quit
    static void Step(double seconds = 1.0 / 60); // one frame by hand
    static void Quit();
    static void Reset();     // for tests: drops all objects, then runs all
    static bool IsPlaying(); // false in authoring tools
    static Device& Machine();
    static std::string DataFolder();
    static std::string CacheFolder();
    static Event<bool> paused; // true: to the background, false: back
    static Event<> focusLost, quitting;
    static void SetResolution(int32_t width, int32_t height, bool fullScreen);
    static void OpenAddress(const std::string& url); // as data, never through a shell
    static void SetClipboard(std::string text);
    static std::string Clipboard();
    static void Vibrate(int32_t milliseconds);
};
} // namespace engine
