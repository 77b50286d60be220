#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

// Operations on lists of things that the server tells apart by an asset id.
namespace AssetList {
// Returns null when the list has no such asset.
template <class Asset>
std::shared_ptr<Asset> Find(const std::vector<std::shared_ptr<Asset>>& assets, int64_t assetId)
{
    const auto found = std::ranges::find(assets, assetId, &Asset::AssetID);
    return found == assets.end() ? nullptr : *found;
}

// Puts `asset` in the place of the one with its id, or at the end when there is none.
template <class Asset>
void ReplaceOrAppend(std::vector<std::shared_ptr<Asset>>& assets, std::shared_ptr<Asset> asset)
{
    const auto found = std::ranges::find(assets, std::invoke(&Asset::AssetID, asset), &Asset::AssetID);
    if (found == assets.end())
        assets.push_back(std::move(asset));
    else
        *found = std::move(asset);
}
} // namespace AssetList
