#pragma once
#include "builder/content/FileMap.h"

#include <string>

namespace builder {
class Draft;

// The name of the bundle in which the client looks for an asset: that of its folder, or one of its own in a split
// folder. Is empty for a path without a folder.
std::string BundleOfAsset(const std::string& path);

std::string BundleOfScene(const std::string& name);

// Returns the files that lie beside the program: the built-in bundles and scenes, the manifest, and the loose assets in
// "resources/". Like BundleFiles, it throws ContentError for a reference to an asset that doesn't exist.
FileMap ApplicationFiles(const Draft& draft);

// Returns the bundle folder of the delivery network: all bundles, their packs, the manifest and "bundle.manifest".
FileMap BundleFiles(const Draft& draft);

// Writes every asset as a file of its own, so that an engine that is started with `folder` as its content finds them
// without bundles. For tools and benchmarks.
void WriteLooseAssets(const Draft& draft, const std::string& folder);
} // namespace builder
