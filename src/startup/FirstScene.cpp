#include "startup/FirstScene.h"

#include "core/ids/scenes.h"
#include "engine/physics/Physics.h"
#include "engine/system/Application.h"

// The servers know the program by this version, and may ask for a newer one.
static constexpr std::string_view ApplicationVersion = "1.0.0";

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

void OpenFirstScene()
{
    Application::Machine().version = ApplicationVersion;
    NameLayers();
    if (!World::Load("0.IntroScene"))
        throw std::runtime_error("The program can't start without its first scene");
}
