#include "app/widgets/SoundWidgets.h"

#include "app/sound/SoundManager.h"
#include "core/ids/settings.h"
#include "core/text/StringDefine.h"
#include "engine/audio/Audio.h"
#include "engine/system/Clock.h"

REGISTER(UIBgmPlayer);
REGISTER(UIUnit_FadeInBGM);
REGISTER(UIUnit_ClickSound);

void UIBgmPlayer::OnCreated()
{
    const std::string_view path = m_titlebgmPath.empty() ? StringDefine::TitleBgmFullpath : m_titlebgmPath;
    SoundManager::Instance()->PlayBGM(path, /*loop=*/true, /*force=*/false, /*saveBGM=*/true);
}

void UIUnit_FadeInBGM::PlaySound(std::string path)
{
    SoundManager* sound = SoundManager::Instance();
    if (sound->GetBGMFullPath() == path)
        return;
    Reset();
    m_isIncrease = m_increaseTime > 0 && !path.empty();

    // The music may begin before the next frame.
    OnFrame();
    sound->PlayBGM(path, /*loop=*/true, /*force=*/false, /*saveBGM=*/true, m_delayTime);
}

// The sound manager works out the music's volume anew in every frame, so the fade goes in as one of its factors.
void UIUnit_FadeInBGM::OnFrame()
{
    if (!m_isIncrease)
        return;
    m_playStartTime += Clock::UnscaledDelta();
    if (m_playStartTime < m_delayTime)
        return;
    const float share = (m_playStartTime - m_delayTime) / m_increaseTime;
    if (share >= 1)
        return Reset();
    SoundManager::Instance()->SetBGMVolumeRatio(std::lerp(m_startVolume, 1.0f, share));
}

void UIUnit_FadeInBGM::Reset()
{
    m_playStartTime = 0;
    if (std::exchange(m_isIncrease, false) && SoundManager::IsInstantiated())
        SoundManager::Instance()->SetBGMVolumeRatio(1);
}

void UIUnit_ClickSound::OnClick()
{
    if (m_audioClip)
        SoundManager::Instance()->PlaySound(
            SoundManager::SoundInfo{.m_clip = m_audioClip, .m_settingType = SettingType::SE});
}
