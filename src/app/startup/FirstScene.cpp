#include "app/startup/FirstScene.h"

#include "app/scenes/LoadManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "core/text/StringDefine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/physics/Physics.h"
#include "platform/RegionSelectorManager.h"

#include <nlohmann/json.hpp>

static Json PackagedJson(std::string_view path)
{
    std::string text;
    Files::Read(Resources::PackagedFile(path), text);
    try {
        return ParseJson(text);
    } catch (const std::exception& error) {
        Log::Error("{}: {}", path, error.what());
        return Json::object();
    }
}

void NameLayers()
{
    // The battle knows these layers by name only. They take numbers that GameDefine::Layer leaves free.
    std::vector<std::pair<int32_t, std::string>> names = {
        {3, "SkillImpactInfo"},  {6, "SkillImpactCatch"},  {7, "SkillImpactCounter"},
        {19, "Monster_SubBoss"}, {24, "Monster_RaidBoss"},
    };
    for (const EnumName& layer : NamesOf(GameDefine_Layer{}))
        if (layer.value < static_cast<int32_t>(GameDefine_Layer::LayerMax))
            names.emplace_back(layer.value, layer.name);
    DefineLayers(std::move(names), {"Popup", "SystemMessage"});
}

static void ReadRegions()
{
    const Json configuration = PackagedJson("server.json");
    const Json target = configuration.value(configuration.value("target", ""), Json::object());
    RegionSelectorManager::Instance()->SetRegionServerInfos(
        RegionSelector::ReadRegions(target.value("tcpServer_multi", Json::array())));
}

Routine OpenUIRoot()
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    const std::string path(StringDefine::UI_Root_ResourcePath);
    co_await assets->ResourceLoad(path);
    Instantiate(assets->GetAsset(path));
    UIManager::Instance->Initialize();
}

static Routine OpenLobby(Routine loadContent)
{
    co_await loadContent;
    co_await OpenUIRoot();
    const std::shared_ptr<Operation> scene = World::Load("2.LobbyScene");
    co_await Until(scene);
    ReadRegions();
}

void OpenFirstScene(Routine loadContent)
{
    NameLayers();
    LoadManager::Instance()->StartRoutine(OpenLobby(std::move(loadContent)));
}
