#include "app/widgets/UIButton.h"

#include "app/sound/SoundManager.h"
#include "core/ids/settings.h"

REGISTER(UIButton);

void UIButton::SetButtonSound(UISoundFileType type, std::string path)
{
    m_clickSoundType = type;
    m_clickSoundPath = std::move(path);
}

void UIButton::Press()
{
    if (!CanBeUsed())
        return;
    if (m_clickSoundType != UISoundFileType::None)
        SoundManager::Instance()->PlayUISound(m_clickSoundType);
    else if (!m_clickSoundPath.empty())
        SoundManager::Instance()->PlaySound(m_clickSoundPath);
    Button::Press();
}
