#pragma once
#include "app/ui/UIBase.h"

// Starts a screen's music when it is created.
class UIBgmPlayer : public Component {
public:
    void OnCreated() override;

    // Without a path, the title's music plays.
    std::string m_titlebgmPath;
    FIELDS_OF(UIBgmPlayer, Component, m_titlebgmPath)
};

// Starts a music quietly and lets it swell to its full volume.
class UIUnit_FadeInBGM : public UIBase {
public:
    // Does nothing when that music is playing already.
    void PlaySound(std::string path);

    // Ends a fade at the full volume.
    void Reset();

    void OnFrame() override;

    void OnDisabled() override { Reset(); }

    float m_delayTime = 0;    // seconds before the music starts
    float m_startVolume = 0;  // 0 to 1
    float m_increaseTime = 0; // seconds

    FIELDS_OF(UIUnit_FadeInBGM, UIBase, m_delayTime, m_startVolume, m_increaseTime)
    METHODS(UIUnit_FadeInBGM, PlaySound)

private:
    bool m_isIncrease = false;
    float m_playStartTime = 0; // seconds since PlaySound
};

// Plays a clip when a button that the template binds to OnClick is tapped. No template has this component yet.
class UIUnit_ClickSound : public UIBase {
public:
    void OnClick();

    Ref<AudioClip> m_audioClip;
    FIELDS_OF(UIUnit_ClickSound, UIBase, m_audioClip)
    METHODS(UIUnit_ClickSound, OnClick)
};
