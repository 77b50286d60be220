#include "app/widgets/ImageChanger.h"

#include "core/scene/CanvasExts.h"

REGISTER(ImageChanger);

void ImageChanger::Change(Image* image, int32_t index, bool nativeSize) const
{
    if (index >= 0 && index < std::ssize(m_changeInfo))
        CanvasExts::SafeSetSprite(image, m_changeInfo[index].atlasName, m_changeInfo[index].spriteName, nativeSize);
}
