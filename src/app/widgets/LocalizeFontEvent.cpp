#include "app/widgets/LocalizeFontEvent.h"

#include "core/text/FontManager.h"
#include "engine/ui/Text.h"

using VYRFont::FontManager;

REGISTER(LocalizeFontEvent);

void LocalizeFontEvent::OnEnabled()
{
    Text* label = object->Get<Text>();
    if (label && FontManager::IsInstantiated())
        label->font = FontManager::Instance()->CurrentFont();
}
