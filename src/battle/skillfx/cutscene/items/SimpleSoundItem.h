#pragma once
#include "app/sound/SoundDucking.h"
#include "battle/skillfx/cutscene/CutsceneLayers.h"
#include "core/ids.h"
#include "core/ids/settings.h"
#include "engine/animation/Timeline.h"

// Plays the clip of the audio source on its own object, once in each play of the cutscene. A sound makes the item as
// long as its clip. Music plays from its beginning, at the options' volume, and goes on after the item.
class SimpleSoundItem : public TimelineAction {
public:
    void Initialize() override;

    // A looping sound goes on unless `m_forceBreak` is set.
    void Stop() override;

    void Terminate() override;
    void UpdateTime(float time, float deltaTime) override;

    // Where in the clip the sound begins, in seconds.
    float inTime = 0;

    float m_volume = 1; // 0 to 1

    // The channel whose volume applies. Initialize looks it up in the sound list.
    SettingType m_settingType = SettingType::NONE;

    // A factor on the volume, over the item's length from 0 to 1.
    AnimationCurve m_volumeCurve{{{0, 1}, {1, 1}}};

    bool m_forceBreak = false; // the cutscene's stop ends a looping sound too

    // The sound manager chooses the audio source, so the sound outlasts the cutscene and follows no curve.
    bool m_continueSound = false;

    int32_t m_applyLayer = AllCutsceneLayers; // a mask
    bool m_useDucking = false;                // the sound lowers others as m_ducking says
    SoundDucking m_ducking;

    FIELDS_OF(SimpleSoundItem, TimelineAction, inTime, m_volume, m_settingType, m_volumeCurve, m_forceBreak,
              m_continueSound, m_applyLayer, m_useDucking, m_ducking)

private:
    AudioSource* Source() const;
    float BaseVolume() const;
    float CurveAt(float position) const;
    Routine FollowVolumeCurve(float position);
    void StartMusic(AudioSource& source);
    void StartSound(AudioSource& source, float position);
    void Silence();

    bool m_onVolumeRoutine = false;
    bool m_alreadyPlay = false;

    // The time has gone backwards since the last reset, so the sound may start again.
    bool m_isPreviuseFrame = false;
    float m_previuseTime = 0;
};
