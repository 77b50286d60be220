#pragma once
#include "core/ids.h"
#include "core/ids/assets.h"
#include "core/patterns/ComponentSingleton.h"

#include <memory>
#include <string>

class LoadingTipTextureLoader;
class TableUpdateManager;

// Brings design tables and pictures from the delivery network.
class DownloadManager : public ComponentSingleton<DownloadManager> {
public:
    using TableVersionState = ids::DownloadManager_TableVersionState;
    using LoadingTipTextureLoader = ::LoadingTipTextureLoader;

    static constexpr std::string_view TABLEPACKNAME = "table";

    static constexpr std::string_view GetLanguagePackName() { return "lang_global"; }

    // These are the folders of the three table packs, each with a "/" at its end. The first holds the tables that all
    // languages share. The second holds the texts of the current language, whichever language is named.
    static std::string GetTablePath();
    static std::string GetTablePath(LanguageManager_eLanguage);
    static std::string GetProhibitedTablePath();

    // Fetches the packs whose version differs from the delivery network's, or whose files are damaged. `ended` runs
    // when all three are current, and never after a failure that the player can't retry. Any of the widgets may be
    // null.
    void CheckTableUpdates(Text* status, Slider* bar, Text* percentage, std::function<void()> ended);

    // Asks the delivery network. The state is Latest alone when no version differs.
    void CheckTableVersion(std::function<void(TableVersionState)> answered);

    // Asks the web API. `isCurrent` runs unless a pack is older than it says: then the player has to restart.
    void CheckTableVersion(std::function<void()> isCurrent);

    static std::shared_ptr<LoadingTipTextureLoader> GetLoadingTipLoader(bool isBanner, bool usingUniqueURL);

    // These destroy the downloaded pictures in memory: all of them, or either the banners or the others.
    static void PurgeAllBannerCache();
    static void PurgeBannerCache(bool banners);

    // The server configuration sets these addresses. Those of pictures and tables have no "/" at their end.
    static inline std::string m_szBaseURL;
    static inline std::string m_TableURL;
    static inline std::string m_replayFileURL;

    // The versions of the packs in use.
    static inline int32_t m_nTableVersion = 0;
    static inline int32_t m_nProhibitedTableVersion = 0;

    FIELDS_OF(DownloadManager, Component)

private:
    RoutineHandle m_tableUpdate;
};
