#pragma once
#include "app/widgets/UITextureLoader.h"

// Loads a picture that a table names: "CDN;path" from the delivery network, and any other text from the bundles.
struct BannerManager {
    // "{0}" in the path becomes "global", and the network is asked for the path in lower case. An empty name, or "CDN"
    // without a path, clears the image.
    static void SetTexture(std::string_view fileName, RawImage* image, UITextureLoader::OnLoadCompleted loaded = {});
};
