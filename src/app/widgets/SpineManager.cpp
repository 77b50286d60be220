#include "app/widgets/SpineManager.h"

#include "app/widgets/RemotePicture.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/scenes.h"
#include "engine/system/Application.h"
#include "engine/ui/Image.h"
#include "engine/ui/SkeletonGraphic.h"

#include <cmath>

REGISTER(SpineManager);

void SpineManager::SetCharacterAsync(std::string folder, std::string assetName, std::string background,
                                     std::string animation, bool loop, bool useAspect)
{
    m_loading.Stop();
    m_request.reset();
    m_skeletonGraphic->object->SetActive(false);
    if (folder.empty() || assetName.empty())
        return SetTextureBG(background);
    SetTextureBG("");
    m_request = Request{folder + "/" + assetName, std::move(background), std::move(animation), loop, useAspect};
    m_loading = StartRoutine(LoadCharacter(*m_request));
}

// A load ends when the element is switched off, and can't start while it is off.
void SpineManager::OnEnabled()
{
    if (m_request && !m_loading.IsRunning())
        m_loading = StartRoutine(LoadCharacter(*m_request));
}

void SpineManager::OnFrame()
{
    if (m_usesAspect)
        UseAspectScale();
}

Routine SpineManager::LoadCharacter(Request request)
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    const AssetLoadOptions options{.type = LoadAssetType::SpineCharacter};
    if (assets && !assets->IsLoadedObject(request.path))
        co_await assets->ResourceLoad<SkeletonData>(request.path, options);
    const Ref<SkeletonData> character = assets ? assets->GetAsset<SkeletonData>(request.path) : nullptr;
    co_await NextFrame();

    m_request.reset();
    m_skeletonGraphic->data = character;
    m_skeletonGraphic->object->SetActive(character != nullptr);
    m_usesAspect = request.useAspect;
    if (m_usesAspect)
        UseAspectScale();
    SetAnimation(request.animation, request.loop);
    SetTextureBG(request.background);
}

void SpineManager::SetAnimation(std::string_view animation, bool loop)
{
    m_skeletonGraphic->Play(0, animation, loop);
}

void SpineManager::SetTextureBG(std::string_view picture)
{
    RemotePicture(m_rawBG, picture);
}

void SpineManager::UseAspectScale()
{
    const auto [shorter, longer] = std::minmax(Application::Machine().width, Application::Machine().height);
    if (shorter <= 0 || Gameheight <= 0)
        return;
    const float screenRatio = static_cast<float>(longer) / shorter;
    const float height = std::max<float>(std::nearbyint(GameWidth / screenRatio), Gameheight);
    const float scale = height / Gameheight;
    transform->SetLocalScale({scale, scale, 1});
}
