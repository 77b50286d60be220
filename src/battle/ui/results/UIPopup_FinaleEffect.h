#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/battle.h"
#include "engine/scene/Routine.h"

// A banner for the end of a battle. Nothing opens this yet: UIView_DuelInterface announces how a duel's rounds end.
// There is one at most, and it destroys itself after a few seconds of game time. While it exists, scenes ignore the
// back key.
class UIPopup_FinaleEffect : public UIBase {
public:
    using FinaleType = ids::UIPopup_FinaleEffect_FinaleType;

    // Is null while there is no finale effect.
    static inline Ref<UIPopup_FinaleEffect> Instance;

    static bool IsInstantiated() { return Instance; }

    static void Destroy();

    // Starts a life of 2 seconds.
    void Initialize() override;

    // With true, this starts a new life of 4 seconds.
    void SetTimeOver(bool active);

    void OnFrame() override;

    // Nothing calls these yet.

    // Loads and shows the banner of this type, in place of any other. Nothing changes when it can't be loaded.
    static Routine Open(FinaleType type);

    // Gives the effect's own camera the view of `camera`.
    void SetData(FinaleType type, const Camera* camera);

    // With true, this starts a new life of 5 seconds.
    void ShowGameClear(bool active);

    // Hides the effect panel after `delay` seconds. With 0 it stays.
    void ParticleOff(float delay);

    Ref<Camera> m_camera;
    Ref<SceneObject> m_finalEffect;
    Ref<SceneObject> m_gameClear;
    Ref<SceneObject> m_effectPanel;
    Ref<SceneObject> m_objTimeOver;
    float m_clearSoundDelayTime = 0; // seconds
    Ref<AudioClip> m_gameClearAudio;
    Ref<AudioClip> m_timeOverAudio;
    FIELDS_OF(UIPopup_FinaleEffect, UIBase, m_camera, m_finalEffect, m_gameClear, m_effectPanel, m_objTimeOver,
              m_clearSoundDelayTime, m_gameClearAudio, m_timeOverAudio)

private:
    void LiveFor(float seconds);

    // Nothing calls these yet.
    static void Create(std::string_view path, bool hasPanel);
    Routine HidePanelAfter(float delay);

    float m_elapsedTime = 0;  // seconds
    float m_durationTime = 0; // seconds
};
