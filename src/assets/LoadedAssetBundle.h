#pragma once
#include "assets/AssetKind.h"

#include <string>

// An open bundle, with the number of references to its assets and to those of the bundles that need it.
struct LoadedAssetBundle {
    // Returns false, and unloads nothing, when the bundle is kept.
    bool UnloadAssetBundle(bool withAssets);

    // Unloads the bundle with its assets, even when it is kept.
    void ForceUnloadAssetBundle();

    void IncreaseRefCount() { ++m_ReferencedCount; }

    // Returns whether this was the last reference.
    bool DecreaseRefCount() { return --m_ReferencedCount == 0; }

    void OrDontRemove(bool dontRemove) { m_dontRemove |= dontRemove; }

    // Returns null without a bundle.
    std::shared_ptr<Operation> LoadAssetAsync(std::string_view assetName, const AssetKind& kind) const;

    Ref<Bundle> m_AssetBundle;
    int32_t m_ReferencedCount = 0;

    // Neither the count nor a sweep unloads a kept bundle.
    bool m_dontRemove = false;
};

// The record of an asset that is loaded or being loaded.
struct LoadedObjectInfo {
    void IncreaseRefCount() { ++m_ReferCount; }

    // Returns whether this was the last reference.
    bool DecreaseRefCount() { return --m_ReferCount == 0; }

    std::string m_FullName;
    std::string m_assetbundleName;

    // Is null while the asset loads, and after a failed load.
    Ref<Object> m_LoadedObject;

    // A kept record survives sweeps, and keeps its bundle loaded.
    bool m_DontRemove = false;

    // A load has ended, with or without an asset.
    bool m_loadDone = false;

    int32_t m_ReferCount = 0;

    // The load that is under way. Everybody who asks for the asset meanwhile waits for this one.
    std::shared_ptr<Operation> m_request;
};

// Unloads a bundle with its assets when it goes out of scope, unless `assetBundle` has been taken out.
struct AssetBundleDisposer {
    explicit AssetBundleDisposer(Bundle* bundle) : assetBundle(bundle) {}

    AssetBundleDisposer(const AssetBundleDisposer&) = delete;

    ~AssetBundleDisposer() { Dispose(); }

    void Dispose();

    Ref<Bundle> assetBundle;
};
