#include "assets/SpriteAtlasController.h"

#include "assets/AssetBundleManager.h"
#include "core/ids/scenes.h"
#include "core/io/PathUtil.h"
#include "core/text/StringDefine.h"
#include "engine/base/Reset.h"
#include "engine/graphics/Texture.h"

namespace {
struct Atlases {
    bool m_isInitialized = false;
    Subscription requests;
    Subscription registrations;
    std::map<std::string, Ref<SpriteAtlas>, std::less<>> m_atlas;

    // Those who wait for an atlas that is being loaded.
    std::map<std::string, std::vector<SpriteAtlasController::Delivery>> m_loadingAtlas;
};

Atlases s_atlases;
const bool s_resetsAtlases = OnReset(SpriteAtlasController::Release);
} // namespace

void SpriteAtlasController::Init()
{
    if (std::exchange(s_atlases.m_isInitialized, true))
        return;
    s_atlases.requests = SpriteAtlas::requested.Subscribe(OnAtlasRequested);
    s_atlases.registrations = SpriteAtlas::registered.Subscribe(OnRegisteredAtlas);
}

void SpriteAtlasController::Release()
{
    s_atlases = {};
}

SpriteAtlas* SpriteAtlasController::TryGetSpriteAtlas(std::string_view name)
{
    const auto found = s_atlases.m_atlas.find(name);
    return found == s_atlases.m_atlas.end() ? nullptr : found->second.Get();
}

bool SpriteAtlasController::IsLoading()
{
    return !s_atlases.m_loadingAtlas.empty();
}

void SpriteAtlasController::OnAtlasRequested(const std::string& name, Delivery deliver)
{
    if (SpriteAtlas* atlas = TryGetSpriteAtlas(name))
        return deliver(atlas);
    const Ref<AssetBundleManager> manager = AssetBundleManager::Instance();
    if (!manager)
        return;
    std::vector<Delivery>& waiting = s_atlases.m_loadingAtlas[name];
    waiting.push_back(std::move(deliver));
    if (waiting.size() > 1)
        return;

    // ResourceLoadWithCallback would answer with the record of an earlier failure instead of trying again.
    const std::string_view folder = name == BUILTIN_ATLAS_NAME ? StringDefine::ResourcesUIPath : ATLAS_PATH;
    manager->StartRoutine(manager->ResourceLoad<SpriteAtlas>(Ombrine::Path::Combine(folder, name),
                                                             {.type = LoadAssetType::SpriteAtlas, .dontRemove = true},
                                                             [name](SpriteAtlas* atlas) { OnLoadEnd(name, atlas); }));
}

void SpriteAtlasController::OnRegisteredAtlas(SpriteAtlas* atlas)
{
    if (atlas && !ExistSpriteAtlas(atlas->name))
        s_atlases.m_atlas[atlas->name] = atlas;
}

void SpriteAtlasController::OnLoadEnd(const std::string& name, SpriteAtlas* atlas)
{
    const auto waiting = s_atlases.m_loadingAtlas.extract(name);
    if (!waiting || !atlas)
        return;
    for (const Delivery& deliver : waiting.mapped())
        deliver(atlas);
}

// --- Nothing calls these yet ---

void SpriteAtlasController::ClearAtlas()
{
    s_atlases.m_atlas.clear();
}
