#include "builder/content/Steps.h"

#include "builder/content/Draft.h"
#include "core/ids.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"

#include <algorithm>
#include <set>

#include <fmt/format.h>

namespace builder {
Draft ReadContent(const std::string& folder)
{
    Draft draft(folder);
    ReadTables(draft);
    ReadTexts(draft);
    ReadFighters(draft);
    ReadTemplates(draft);
    ReadStages(draft);
    ReadScenes(draft);
    AddFigures(draft);
    AddVoices(draft);
    AddBattleTemplates(draft);
    AddPictures(draft);
    AddSoundEffects(draft);
    AddMusic(draft);
    AddSoundList(draft);
    AddUIElements(draft);
    CheckTranslations(draft);
    return draft;
}

namespace {
// The elements that are shown before anything is downloaded. UIManager.cpp lists the same ones.
constexpr eUIType BuiltInElements[] = {
    eUIType::P_SystemPopup,
    eUIType::P_NetworkError_canvas,
    eUIType::P_ServerClose_canvas,
    eUIType::P_ConnectChannelInfo_canvas,
    eUIType::P_SignInChannelMenu_canvas,
    eUIType::P_CheckDownloadBundle,
    eUIType::V_DownloadCDN_canvas,
    eUIType::V_TitleAnimation_canvas,
    eUIType::V_Title_canvas,
};

std::string_view FolderOfElement(eUIType type)
{
    if (std::ranges::count(BuiltInElements, type) > 0)
        return StringDefine::ResourcesUIPath;
    const bool isCanvas = NameOf(type).find("_canvas") != std::string_view::npos;
    return isCanvas ? StringDefine::CanvasGamePath : StringDefine::UIGamePath;
}

Json NameColumns(const Json& names, const Json& values, const std::string& origin)
{
    if (!values.is_array() || values.size() != names.size())
        throw ContentError(origin, fmt::format("a row is a list of {} values", names.size()));
    Json columns = Json::object();
    for (size_t i = 0; i < names.size(); ++i)
        columns[names[i].get<std::string>()] = values[i];
    return columns;
}

void ReadTable(Draft& draft, const std::string& file)
{
    const Json table = draft.ReadJsonFile(file);
    const bool hasColumnNames = !table.is_array();
    if (hasColumnNames)
        CheckMembers(table, {"columns", "same", "rows"}, file);

    int32_t number = 0;
    for (const Json& row : hasColumnNames ? table.at("rows") : table) {
        const std::string origin = fmt::format("{}, row {}", file, ++number);
        Json columns = hasColumnNames ? NameColumns(table.at("columns"), row, origin) : row;
        if (table.contains("same"))
            columns.update(table["same"]);
        draft.AddRow(StemOf(file), std::move(columns), origin);
    }
}

// Adds the templates that the objects are "like", and those that these are "like" in turn.
void CollectTemplates(const Draft& draft, const Json& objects, std::set<std::string>& found)
{
    for (const Json& object : objects) {
        CollectTemplates(draft, object.value("children", Json::array()), found);
        const std::string like = object.value("like", "");
        if (like.empty() || !found.insert(like).second)
            continue;
        if (const Draft::Asset* asset = draft.FindAsset(like.substr(1)))
            CollectTemplates(draft, Json::array({asset->json}), found);
    }
}

void ReadStage(Draft& draft, const std::string& file)
{
    const Json stage = draft.ReadJsonFile(file);
    CheckMembers(stage, {"title", "row", "objects"}, file);
    const std::string name = StemOf(file);
    const std::string tag = "Game.Stage." + name;
    draft.AddText(tag, stage.value("title", name), file);

    Json row = {{"resourceMapIndexString", name}, {"resourceMapScene", name}, {"resourceMapName", tag}};
    row.update(stage.at("row"));
    const int32_t index = row.at("resourceMapIndex");
    for (const Draft::Row& other : draft.tables["ResourceMapTable"])
        if (other.columns.at("resourceMapIndex") == index)
            throw ContentError(file, fmt::format("{} has the resourceMapIndex {} too", other.origin, index));
    draft.AddRow("ResourceMapTable", std::move(row), file + ", row");
    draft.AddScene(name, stage.at("objects"), file);

    // Without the arena, the fighters stand still.
    constexpr const char* Arena = "@Scenery/Arena";
    std::set<std::string> templates;
    CollectTemplates(draft, stage.at("objects"), templates);
    if (!templates.contains(Arena))
        throw ContentError(file, fmt::format("a stage needs an object that is \"like\": \"{}\"", Arena));
}
} // namespace

void ReadTables(Draft& draft)
{
    for (const std::string& file : draft.FilesBelow("tables"))
        AtPlace(file, [&] { ReadTable(draft, file); });
}

void ReadStages(Draft& draft)
{
    for (const std::string& file : draft.FilesBelow("stages"))
        AtPlace(file, [&] { ReadStage(draft, file); });
}

void ReadScenes(Draft& draft)
{
    for (const std::string& file : draft.FilesBelow("scenes")) {
        Json trees = draft.ReadJsonFile(file);
        if (!trees.is_array())
            throw ContentError(file, "a scene is a list of objects");
        draft.builtinScenes[StemOf(file)] = std::move(trees);
    }
}

void ReadTemplates(Draft& draft)
{
    constexpr std::string_view Folder = "templates/";
    constexpr std::string_view JsonEnding = ".json";

    for (const std::string& file : draft.FilesBelow("templates")) {
        const std::string name = file.substr(Folder.size());
        if (name.ends_with(JsonEnding))
            draft.AddAsset(name.substr(0, name.size() - JsonEnding.size()), draft.ReadJsonFile(file), file);
        else
            draft.AddFile(name, [bytes = draft.Read(file)] { return bytes; }, file);
    }
}

void AddUIElements(Draft& draft)
{
    for (int32_t number = 0; number < static_cast<int32_t>(eUIType::UI_COUNT_MAX); ++number) {
        const auto type = static_cast<eUIType>(number);
        const std::string path = fmt::format("{}/{}", FolderOfElement(type), NameOf(type));
        if (!draft.FindAsset(path))
            draft.AddAsset(path, Json::object(), "the list of UI elements");
    }
}
} // namespace builder
