#include "app/UITextureLoader.h"

#include "core/NotBuilt.h"

bool UITextureLoader::StartLoad(RawImage*, std::string_view, OnLoadCompleted)
{
    return NotBuilt("UITextureLoader::StartLoad", false);
}
