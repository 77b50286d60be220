#pragma once
#include "battle/Fwd.h"
#include "engine/math/Math.h"

// Shows one clip on a fighter, frame by frame, for the authoring tools. The clip borrows the slot of the fighter's
// battle stance. Without a test clip, the operations that move it do nothing.
class ContentsToolAnimationActor {
public:
    void SetActor(Actor* actor);

    // Destroys the actor at once.
    void Clear();

    // The clip is shown stopped at its start.
    void SetTestAnimationClip(AnimationClip* clip);

    // Gives the fighter its own stance back.
    void ResetTestAnimationClip();

    void Play();
    void Stop();

    void NextFrame() { ShowFrame(CurrentFrame() + 1); }

    void PrevFrame() { ShowFrame(CurrentFrame() - 1); }

    // Stops, and shows the current position.
    void Sampleing();

    // The speed stays between 0 and 1.
    void ChangeAnimationSpeed(float deltaSpeed);

    // The host calls this after each frame's updates.
    void LateUpdate();

    // Draws the control strip at the bottom of the screen. The host calls this from OnOverlay.
    void DrawAnimationControl();

    float CurrentFrame() const { return m_currentNormalized * std::max(m_totalFrame, 0.01f); }

    bool IsPlayTestAnimation() const;

    bool IsPlayingAnimation() const { return IsPlayTestAnimation() && m_isPlaying; }

private:
    void ShowFrame(float frame);
    void ShowCurrentPosition();
    void DrawSlider(Rect area);
    void DrawLabels(float screenWidth);
    void DrawButtons(float screenWidth);

    Ref<Actor> m_actor;
    Ref<AnimationClip> m_testClip;
    Ref<AnimationClip> m_backupAnimClip;
    bool m_isPlaying = false;
    float m_currentNormalized = 0; // 0 to 1
    float m_totalFrame = 0;
    float m_animationSpeed = 1;
};
