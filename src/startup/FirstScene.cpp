#include "startup/FirstScene.h"

#include "core/ids/scenes.h"
#include "core/text/StringDefine.h"
#include "engine/physics/Physics.h"
#include "engine/system/Application.h"

// The servers know the program by this version, and may ask for a newer one.
static constexpr std::string_view ApplicationVersion = "1.0.0";

void NameLayers()
{
    // The battle knows these layers by name only. They take numbers that GameDefine::Layer leaves free.
    std::vector<std::pair<int32_t, std::string_view>> names = {
        {3, StringDefine::Layer_SkillImpactInfo},    {6, StringDefine::Layer_SkillImpactCatch},
        {7, StringDefine::Layer_SkillImpactCounter}, {19, StringDefine::Layer_Monster_SubBoss},
        {24, StringDefine::Layer_Monster_RaidBoss},
    };
    for (const EnumName& layer : NamesOf(GameDefine_Layer{}))
        if (layer.value < static_cast<int32_t>(GameDefine_Layer::LayerMax))
            names.emplace_back(layer.value, layer.name);
    DefineLayers(names, {"Popup", "SystemMessage"});
}

void OpenFirstScene()
{
    Application::Machine().version = ApplicationVersion;
    NameLayers();
    if (!World::Load("0.IntroScene"))
        throw std::runtime_error("The program can't start without its first scene");
}
