#include "app/scenes/SceneFactory.h"

#include <map>

static std::map<SceneType, SceneFactory::Maker>& SceneMakers()
{
    static std::map<SceneType, SceneFactory::Maker> makers;
    return makers;
}

bool SceneFactory::Register(SceneType type, Maker make)
{
    SceneMakers()[type] = std::move(make);
    return true;
}

SceneFactory::Maker SceneFactory::MakerOf(SceneType type)
{
    const auto found = SceneMakers().find(type);
    return found == SceneMakers().end() ? nullptr : found->second;
}
