#pragma once
#include "core/text/StringDefine.h"
#include "engine/base/Fwd.h"

#include <functional>
#include <string>
#include <string_view>

// Loads sprite atlases from their bundles when an image or the game asks for one, and keeps them by name.
struct SpriteAtlasController {
    using Delivery = std::function<void(SpriteAtlas*)>;

    static constexpr std::string_view ATLAS_PATH = StringDefine::UIAtlasFullPath;
    static constexpr std::string_view BUILTIN_ATLAS_NAME = "Atlas_ResourcesUI_T";

    // Starts to answer the engine's requests. A second call does nothing.
    static void Init();

    // Stops answering, and forgets the atlases and those who wait for one.
    static void Release();

    // Returns null for an atlas that is not loaded, and loads nothing.
    static SpriteAtlas* TryGetSpriteAtlas(std::string_view name);

    // Whether anybody waits for an atlas.
    static bool IsLoading();

    static bool ExistSpriteAtlas(std::string_view name) { return TryGetSpriteAtlas(name); }

    // Calls `deliver` at once for a loaded atlas, and otherwise when it has been loaded. When the load fails, `deliver`
    // is never called, and the next request tries again.
    static void OnAtlasRequested(const std::string& name, Delivery deliver);

    // Of two living atlases with one name, the first stays.
    static void OnRegisteredAtlas(SpriteAtlas* atlas);

    // Nothing calls these yet.
    static void ClearAtlas();

    static void GetAtlas(const std::string& name, Delivery deliver) { OnAtlasRequested(name, std::move(deliver)); }

private:
    static void OnLoadEnd(const std::string& name, SpriteAtlas* atlas);
};
