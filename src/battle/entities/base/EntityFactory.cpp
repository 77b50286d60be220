#include "battle/entities/base/EntityFactory.h"

#include "assets/AssetBundleManager.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/ui/cameras/GameCameraBase.h"
#include "core/text/StringDefine.h"

#include <fmt/format.h>

static SceneObject* LoadedEntityTemplate(std::string_view path)
{
    AssetBundleManager* assets = AssetBundleManager::Instance();
    return assets ? assets->GetAsset(path) : nullptr;
}

BaseEntity* CharacterFactory::CreateEntity(std::string_view name)
{
    SceneObject* original = LoadedEntityTemplate(name);
    if (!original || !original->Get<Character>())
        return nullptr;
    SceneObject* instance = Instantiate(original);
    instance->SetActive(true);
    return instance->Get<Character>();
}

BaseEntity* CameraFactory::CreateEntity(std::string_view name)
{
    const std::string path = fmt::format("{}{}", StringDefine::CameraPath, name);
    SceneObject* original = LoadedEntityTemplate(path);
    if (!original)
        throw std::runtime_error(fmt::format("카메라 로드가 안되었습니다. [{0}]", path));
    if (!original->Get<GameCameraBase>())
        throw std::runtime_error("카메라 컴퍼넌트를 확인해주세요!");
    const Ref<GameCameraBase> camera = Instantiate(original)->Get<GameCameraBase>();
    camera->Initialize(CameraManager::Instance()->GetUID());
    return camera;
}

// --- Nothing calls these yet ---

std::string CharacterFactory::GetCharacterName(std::string_view name, Character_OptimizeType type)
{
    return fmt::format("{0}_{1}", name, NameOf(type));
}
