#pragma once
// The development content for tests. Most begin with StartWithContent(), or with StartWithInterface() to open screens.
#include "app/scenes/LoadManager.h"
#include "assets/AssetBundleManager.h"
#include "builder/Install.h"
#include "core/text/StringDefine.h"
#include "engine/base/Files.h"
#include "engine/system/Application.h"
#include "startup/FirstScene.h"
#include "startup/SceneTitleAnimation.h"
#include "tests/TestContent.h"
#include "tests/engine/TestFolder.h"

#include <mutex>
#include <stdexcept>

inline Routine CatchInto(Routine routine, std::shared_ptr<std::exception_ptr> error)
{
    try {
        co_await routine;
    } catch (...) {
        *error = std::current_exception();
    }
}

// Steps frames until the routine has ended. Throws what the routine throws, and when it takes more than 600 frames.
inline void RunToEnd(Routine routine)
{
    const auto error = std::make_shared<std::exception_ptr>();
    const RoutineHandle running = LoadManager::Instance()->StartRoutine(CatchInto(std::move(routine), error));
    for (int32_t frame = 0; running.IsRunning(); ++frame) {
        if (frame == 600)
            throw std::runtime_error("the routine does not end");
        Application::Step();
    }
    if (*error)
        std::rethrow_exception(*error);
}

// The folder of the files that ship with the program. They are written once for each test program.
inline const std::string& TestApplicationFolder()
{
    static const TestFolder folder;
    static std::once_flag written;
    std::call_once(written, [] {
        for (const auto& [path, bytes] : TestContent().application)
            Files::Write(folder.path + "/" + path, bytes);
    });
    return folder.path;
}

// Starts the engine, headless, with a fresh data folder in which the content is installed. Loads nothing.
// The files there are hard links that all tests share: replace one with Files::Write, and never write into it.
inline void StartEngineOnContent()
{
    namespace fs = std::filesystem;
    static const TestFolder folder;
    const std::string installed = folder.path + "/installed";
    const std::string data = folder.path + "/data";
    if (!Files::Exists(installed))
        builder::Install(TestContent().delivery, installed);
    fs::remove_all(data);
    fs::copy(installed, data, fs::copy_options::recursive | fs::copy_options::create_hard_links);
    Application::Start({.content = TestApplicationFolder(), .data = data, .headless = true});
    NameLayers();
}

// Afterwards assets can be loaded, and all tables and texts answer.
inline void StartWithContent()
{
    StartEngineOnContent();
    RunToEnd(builder::StartInstalled(TestContent().delivery));
}

inline Routine OpenUIRoot()
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    co_await assets->ResourceLoad(std::string(StringDefine::UI_Root_ResourcePath));
    SceneTitleAnimation::OnLoadUIRoot();
}

// Like StartWithContent, and UIManager::Instance is ready too.
inline void StartWithInterface()
{
    StartWithContent();
    RunToEnd(OpenUIRoot());
}
