#include "app/startup/FirstScene.h"

#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/KeySettingManager.h"
#include "app/settings/LanguageManager.h"
#include "app/settings/OptionManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "core/text/FontManager.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "economy/fighters/CharacterCardManager.h"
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
    Instantiate(assets->GetAsset(path))->name = "UI_Root";
    UIManager::Instance->Initialize();
}

static Routine LoadFonts()
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    const std::string path = "ResourcesAssets/UI/FontManager";
    co_await assets->ResourceLoad(path);
    if (const SceneObject* fonts = assets->GetAsset(path))
        VYRFont::FontManager::Instance()->Initialize(fonts->Get<VYRFont::FontManager>());
    VYRFont::FontManager::Instance()->SetCurrentLanguage(LanguageManager::ELanguage());
}

// An account that no server knows. It owns every fighter.
static void SignInLocally()
{
    MyInfo::SetAccountInfo(1, "P00001");
    MyInfo::Account()->Nickname = "Player 1";
    MyInfo::CharacterCardManager()->Initialize();
    MyInfo::Instance()->HasCharacter = true;
}

static Routine OpenLobby(Routine loadContent)
{
    SoundManager::Instance()->LoadSoundList();
    co_await loadContent;
    OptionManager::Instance()->InitOnIntro();
    KeySettingManager::Instance()->InitMappingType();
    co_await LoadFonts();
    co_await OpenUIRoot();
    co_await UIManager::Instance->LoadUI(eUIType::P_SystemPopup);
    SoundManager::Instance()->LoadSoundListAsset();
    SoundManager::ReadyForUISound = true;
    ReadRegions();
    SignInLocally();
    SceneManager::ChangeCurrentScene(SceneType::Lobby, /*loadingImage=*/true, LoadingTipType::Lobby);
}

void OpenFirstScene(Routine loadContent)
{
    NameLayers();
    LoadManager::Instance()->StartRoutine(OpenLobby(std::move(loadContent)));
}
