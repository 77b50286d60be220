#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

class SimpleCutscene;

// Plays the cutscene in which the summoned cartridges arrive. From its first pause on, each tap skips a part.
class UIView_GachaFighter : public UIBase {
public:
    void SetCallback(Then<> goToResults) { onGachResult = std::move(goToResults); }

    void SetData(int32_t resultCount);
    bool EscapeEvent() override;

private:
    void SetCameara();
    void SetEffectScale();
    void Play(int32_t resultCount);
    void OnClickScreen();

    void OnClickSkip() { onGachResult(); }

    Then<> onGachResult;

    // True until a tap has ended the cutscene's first pause. Earlier taps are ignored.
    bool m_isPause = false;

    Child<SimpleCutscene> m_cutScene;

    // Null when the interface draws the effects itself.
    Ref<engine::Camera> m_camearaEffect;

    Child<SceneObject> m_transEffect;
    Child<AudioSource> m_audioLoop;
    FIELDS_OF(UIView_GachaFighter, UIBase, m_cutScene, m_camearaEffect, m_transEffect, m_audioLoop)
    METHODS(UIView_GachaFighter, OnClickScreen, OnClickSkip)
};
