#include "assets/LoadedAssetBundle.h"

bool LoadedAssetBundle::UnloadAssetBundle(bool withAssets)
{
    if (!m_AssetBundle)
        return true;
    if (m_dontRemove)
        return false;
    m_AssetBundle->Unload(withAssets);
    return true;
}

void LoadedAssetBundle::ForceUnloadAssetBundle()
{
    if (m_AssetBundle)
        m_AssetBundle->Unload(/*withAssets=*/true);
}

std::shared_ptr<Operation> LoadedAssetBundle::LoadAssetAsync(std::string_view assetName, const AssetKind& kind) const
{
    return m_AssetBundle ? kind.loadAsync(*m_AssetBundle, assetName) : nullptr;
}

void AssetBundleDisposer::Dispose()
{
    if (Bundle* bundle = std::exchange(assetBundle, nullptr))
        bundle->Unload(/*withAssets=*/true);
}
