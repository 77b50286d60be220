#include "app/widgets/RemotePicture.h"

#include "app/widgets/UITextureLoader.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

void RemotePicture(RawImage* image, std::string_view name)
{
    if (!image)
        return;
    image->object->SetActive(false);
    UITextureLoader::StartLoad(image, name, [](RawImage* filled, bool succeeded) {
        if (filled)
            filled->object->SetActive(succeeded);
    });
}
