#include "app/widgets/UITextureLoader.h"

#include "core/diagnostics/NotBuilt.h"
#include "engine/ui/Image.h"

bool UITextureLoader::StartLoad(RawImage*, std::string_view, OnLoadCompleted)
{
    return NotBuilt("UITextureLoader::StartLoad", false);
}
