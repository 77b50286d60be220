/*
 * Previews a clip by putting it into the idle battle slot of the actor's animation driver and
 * keeping the displaced clip for later. The position is held as a share of the clip from 0 to 1:
 * the slider and the frame buttons write it through ShowFrame, and LateUpdate reads it back from
 * the driver. An actor has to be set before a test clip is accepted.
 */
#include "unused/battle/ContentsToolAnimationActor.h"

#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "engine/animation/AnimationClip.h"
#include "engine/display/Display.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"

static constexpr AnimationState PreviewState = AnimationState::Idle_Battle;
static constexpr float ControlRowHeight = 25; // pixels

void ContentsToolAnimationActor::SetActor(Actor* actor)
{
    m_actor = actor;
}

void ContentsToolAnimationActor::Clear()
{
    if (m_actor)
        DestroyNow(m_actor->object);
    *this = {};
}

bool ContentsToolAnimationActor::IsPlayTestAnimation() const
{
    return m_actor && m_testClip;
}

void ContentsToolAnimationActor::SetTestAnimationClip(AnimationClip* clip)
{
    if (!m_actor || !clip)
        return;
    // Puts the fighter's own clip back first. Otherwise the backup taken next would be the
    // previous test clip, and the stance would be lost.
    ResetTestAnimationClip();
    m_backupAnimClip = m_actor->animationDriver->GetAnimationClip(PreviewState);
    m_testClip = clip;
    m_actor->animationDriver->SetAnimation(PreviewState, clip);
    // A clip of length 2 at a frame rate of 30 has 60 frames.
    m_totalFrame = clip->length * clip->frameRate;
    Sampleing();
}

void ContentsToolAnimationActor::ResetTestAnimationClip()
{
    if (!IsPlayTestAnimation())
        return;
    m_actor->animationDriver->SetAnimation(PreviewState, m_backupAnimClip);
    m_actor->animationDriver->SetSpeedDirectly(1);
    // The assignment below clears every field, including the position and the chosen speed, so the
    // actor is carried across it.
    const Ref<Actor> actor = m_actor;
    *this = {};
    m_actor = actor;
}

void ContentsToolAnimationActor::ShowCurrentPosition()
{
    // Uses the actor without a check, so callers test IsPlayTestAnimation first.
    m_actor->animationDriver->PlayAnimation(PreviewState, 0, m_currentNormalized);
}

void ContentsToolAnimationActor::Play()
{
    if (!IsPlayTestAnimation())
        return;
    m_actor->animationDriver->SetSpeedDirectly(m_animationSpeed);
    ShowCurrentPosition();
    m_isPlaying = true;
}

void ContentsToolAnimationActor::Stop()
{
    if (!IsPlayTestAnimation())
        return;
    m_actor->animationDriver->SetSpeedDirectly(0);
    m_isPlaying = false;
}

void ContentsToolAnimationActor::Sampleing()
{
    if (!IsPlayTestAnimation())
        return;
    Stop();
    ShowCurrentPosition();
}

void ContentsToolAnimationActor::ShowFrame(float frame)
{
    // With 60 frames, frame 15 gives 0.25 and frame 75 is held at 1. A clip without frames gives 0
    // instead of dividing by zero.
    m_currentNormalized = m_totalFrame > 0 ? std::clamp(frame, 0.0f, m_totalFrame) / m_totalFrame : 0;
    Sampleing();
}

void ContentsToolAnimationActor::ChangeAnimationSpeed(float deltaSpeed)
{
    m_animationSpeed = std::clamp(m_animationSpeed + deltaSpeed, 0.0f, 1.0f);
    // Playing again hands the new speed to the driver from the current position. While stopped,
    // the speed is only stored for the next Play.
    if (m_isPlaying)
        Play();
}

void ContentsToolAnimationActor::LateUpdate()
{
    if (!IsPlayTestAnimation())
        return;
    m_currentNormalized = m_actor->animationDriver->GetAnimationNormalizedTime(PreviewState);
    // Past the end the clip starts over, which makes the preview loop.
    if (m_currentNormalized > 1) {
        m_currentNormalized = 0;
        ShowCurrentPosition();
    }
}

// --- The control strip: three rows, counted from the bottom ---

void ContentsToolAnimationActor::DrawAnimationControl()
{
    if (!IsPlayTestAnimation())
        return;
    const auto width = static_cast<float>(Application::Machine().width);
    Display::Box({0, 0, width, 3 * ControlRowHeight}, "", {0.7f, 0.7f, 0.7f, 1});
    Display::Box({width / 4 + 50, 2 * ControlRowHeight, width * 3 / 4 - 50, ControlRowHeight},
                 "AnimationClip 실행 기능입니다!! 스킬 테스트는 Skill Director 를 이용하세요!", {1, 0, 0, 1});
    DrawSlider({10, 0, width / 2 - 20, ControlRowHeight});
    DrawLabels(width);
    DrawButtons(width);
    // Comes last because a reset drops the test clip, whose name DrawLabels reads.
    if (Display::Button({10, 2 * ControlRowHeight, width / 4, ControlRowHeight}, "Reset AnimationClip"))
        ResetTestAnimationClip();
}

void ContentsToolAnimationActor::DrawSlider(Rect area)
{
    constexpr float KnobWidth = 10;
    Display::Box(area, "");
    // The knob travels the width less its own, so it stays inside the bar: in a bar 410 wide,
    // position 0.5 puts it 200 from the left.
    Display::Box({area.x + (area.width - KnobWidth) * m_currentNormalized, area.y, KnobWidth, area.height}, "",
                 {0, 0, 0, 1});
    for (const Touch& touch : Input::Touches()) {
        // A touch a quarter of the way along a 60-frame clip shows frame 15. ShowFrame also stops
        // playback.
        const float share = (touch.position.x - area.x) / area.width;
        if (share >= 0 && share <= 1 && touch.position.y >= area.y && touch.position.y <= area.y + area.height)
            ShowFrame(share * m_totalFrame);
    }
}

void ContentsToolAnimationActor::DrawLabels(float screenWidth)
{
    const std::string labels[] = {
        fmt::format("AniName : {0}", m_testClip->name),
        fmt::format("Frame : {0:.2f} / {1}", CurrentFrame(), m_totalFrame),
        fmt::format("AniSpeed : {0:.1f}", m_animationSpeed),
    };
    // The three labels share seven eighths of the width, as the last eighth of this row belongs to
    // the "Speed Up" button.
    Rect area{10, ControlRowHeight, screenWidth / 8 * 7 / 3, ControlRowHeight};
    for (const std::string& label : labels) {
        Display::Box(area, label, {0, 0, 0, 1});
        area.x += area.width;
    }
}

void ContentsToolAnimationActor::DrawButtons(float screenWidth)
{
    // Columns are eighths of the screen counted from its middle: at a width of 800, column 3
    // starts at 700.
    const auto button = [&](int32_t column, int32_t row, std::string_view text) {
        const float width = screenWidth / 8;
        return Display::Button({screenWidth / 2 + column * width, row * ControlRowHeight, width, ControlRowHeight},
                               text);
    };
    if (button(0, 0, "←"))
        PrevFrame();
    if (button(1, 0, m_isPlaying ? "||" : "▶"))
        m_isPlaying ? Stop() : Play();
    if (button(2, 0, "→"))
        NextFrame();
    if (button(3, 0, "Speed Down"))
        ChangeAnimationSpeed(-0.1f);
    if (button(3, 1, "Speed Up"))
        ChangeAnimationSpeed(0.1f);
}
