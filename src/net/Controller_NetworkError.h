#pragma once
#include <functional>
#include <string_view>

class UIBase;

// Tells the player of a failed connection or download, in the one network error popup.
struct Controller_NetworkError {
    using Action = std::function<void()>;

    static void OnErrorAssetbundleInitializeFail(std::string_view error, Action ok);
    static void OnErrorAssetbundleInitializeFail_Manifest(std::string_view error, Action ok);
    static void OnErrorAssetbundleDownloadFail(std::string_view error, Action ok, Action cancel);
    static void OnErrorAssetBundleLoadFail(std::string_view error, Action ok, Action cancel);
    static void OnErrorIOError(std::string_view error, Action ok, Action cancel);

    // The tables can't be used. Both buttons restart the game.
    static void OnErrorTableDataError();

    // Returns null while the popup is closed.
    static UIBase* GetUI();

    // Closes the popup even when retries are pending.
    static void CloseForcely();
};
