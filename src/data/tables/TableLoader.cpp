#include "data/tables/TableLoader.h"

#include "app/scenes/LoadManager.h"
#include "app/settings/LanguageManager.h"
#include "app/ui/UIManager.h"
#include "assets/DownloadManager.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "core/text/Format.h"
#include "data/tables/BaseTable.h"
#include "data/tables/TableReflection.h"
#include "engine/base/Log.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/web/DownloadRequest.h"

#include <nlohmann/json.hpp>

namespace {
struct TableHash {
    std::string name;
    std::string hash;
    FIELDS(TableHash, name, hash)
};

struct HashListSource {
    // {0} is the address of the tables, and {1} the language.
    std::string_view urlFormat;

    bool isLocalizing = false;

    // Without this list no table could be loaded, so the sign-in stops.
    bool isEssential = false;
};

constexpr HashListSource HashListSources[] = {
    {.urlFormat = "{0}/common/table/table.vyr", .isEssential = true},
    {.urlFormat = "{0}/common/table/lang_{1}.vyr", .isLocalizing = true},
    {.urlFormat = "{0}/common/table/prohibited_{1}_text_words.vyr"},
};

// All other tables load on their first use.
constexpr eDataTable SignInTables[] = {
    eDataTable::ConfigTable,
    eDataTable::BgmTable,
    eDataTable::UiSoundTable,
    eDataTable::GameInfoModeTable,
    eDataTable::CharacterTable,
    eDataTable::CharacterGrowthTable,
    eDataTable::CharacterSkillSetTable,
    eDataTable::GoodsTable,
    eDataTable::ItemTable,
    eDataTable::SkillTable,
    eDataTable::QuestTable,
    eDataTable::RewardGroupTable,
    eDataTable::MasteryTable,
    eDataTable::MasteryStatGroupTable,
    eDataTable::MasteryStatInfoGroupTable,
    eDataTable::MasteryPassiveGroupTable,
    eDataTable::MasteryCostTable,
    eDataTable::MasteryRateTable,
    eDataTable::CharacterRevisionTable,
    eDataTable::BattleRevisionTable,
    eDataTable::AchievementTable,
    eDataTable::AchievementGroupTable,
    eDataTable::AchievementCategoryTable,
    eDataTable::AccountTitleTable,
    eDataTable::AccountTitleBGTable,
    eDataTable::LobbyBGMTable,
    eDataTable::LobbyFighterTable,
    eDataTable::LobbyFighterBGTable,
    eDataTable::LobbyFighterVoiceTable,
    eDataTable::ResourceMapTable,
    eDataTable::ModeTable,
};

std::optional<std::vector<TableHash>> ParseHashList(std::string_view text)
{
    try {
        const Json json = ParseJson(text);
        std::vector<TableHash> hashes;
        if (json.is_array() && ReadJson(hashes, json))
            return hashes;
    } catch (const std::runtime_error&) {
        // The parser's reason quotes the text, which may be ciphertext.
    }
    return std::nullopt;
}
} // namespace

Routine TableLoader::LoadTableHashes()
{
    co_await NextFrame();
    const std::string language = LanguageManager::GetLanguageName(LanguageManager::LanguageType());
    for (const HashListSource& source : HashListSources) {
        // The request may outlive this routine when the player has it retried.
        const auto list = std::make_shared<std::optional<std::string>>();
        const auto request =
            DownloadRequest::Start(core::FormatInvariant(source.urlFormat, DownloadManager::m_TableURL, language),
                                   [list](std::string_view bytes) { *list = bytes; });
        co_await Until(request);

        const bool isApplied = *list && SetHashToTable(**list, source.isLocalizing);
        if (!*list || (source.isEssential && !isApplied)) {
            Controller_NetworkError::OnErrorTableDataError();
            co_return;
        }
    }
    TableData::BaseTable::SuppressAutoLoad = false;
    StartLoadTable();
}

bool TableLoader::SetHashToTable(std::string_view list, bool isLocalizing)
{
    // One encrypted list in 65,536 begins and ends like a plain one, so a list that doesn't parse is still decrypted.
    std::optional<std::vector<TableHash>> hashes;
    if (list.starts_with('[') && list.ends_with(']'))
        hashes = ParseHashList(list);
    const bool isEncrypted = !hashes;
    if (isEncrypted) {
        const SecureKey& key = isLocalizing ? NetworkManager::LocalizingTable() : NetworkManager::DataTable();
        hashes = ParseHashList(key.DecryptAES(list).value_or(""));
    }
    if (!hashes) {
        Log::Warning("A hash list of the {} can't be read", isLocalizing ? "language files" : "tables");
        return false;
    }

    for (const TableHash& entry : *hashes) {
        TableData::BaseTable* table = TableData::TableReflection::GetRawInstance(entry.name);
        if (!table)
            continue;
        if (isLocalizing)
            table->SetLocalizingHash(entry.hash);
        else
            table->SetHash(entry.hash);
        table->SetEncrypted(isEncrypted);
    }
    return true;
}

void TableLoader::StartLoadTable()
{
    if (UIManager::Instance)
        UIManager::Instance->ShowIndicator(true, IndicatorCall::WEB);
    const Ref<LoadManager> queue = LoadManager::Instance();
    for (eDataTable table : SignInTables)
        queue->AddLoadAsset(table);
    for (const std::string& name : TableData::TableReflection::TableNames())
        queue->AddLoadAsset(LoadAssetType::Language_Table, name, "");
    queue->AssetLoadStart();
}
