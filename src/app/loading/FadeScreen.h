#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "engine/graphics/Camera.h"

// Fades the whole screen to a colour or back from it. The colour lies above everything, and takes no taps.
class FadeScreen : public ComponentSingleton<FadeScreen> {
public:
    void ForceClear();

    float Alpha() const { return m_fadeColor.a; }

    void OnCreated() override;
    void OnFrame() override;

    // Nothing calls these yet.

    // Eases from one alpha to the other between the two times, in seconds of real time from now. The last alpha stays.
    void StartFadeScreen(float startTime, float startAlpha, float endTime, float endAlpha, Color color);

    // Between these two calls the UI camera clears to black, and the fade neither shows nor advances.
    void BeginBlackout();
    void EndBlackout();

    FIELDS_OF(FadeScreen, Component)

private:
    float AlphaAt(float time) const;
    void Draw(float alpha);

    float m_startTime = 0; // seconds
    float m_endTime = 0;   // seconds
    float m_startAlpha = 0;
    float m_endAlpha = 0;

    // Is -1 while no fade runs.
    float m_elapsedTime = -1;

    Color m_fadeColor{0, 0, 0, 0};
    Ref<Image> m_cover;
    Camera::Clear m_prevClearFlags{};
};
