#include "engine/ui/Tween.h"

#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/UiInternal.h"

namespace engine {
using internal::Ui;
REGISTER(Tween);

void Tween::OnEnabled()
{
    if (!playOnEnable)
        return;
    ToStart();
    Play();
}

void Tween::OnDisabled()
{
    Stop();
}

// From where it stands; from the other end when it has nowhere to go.
void Tween::Play(bool forward)
{
    if (m_progress == (forward ? 1 : 0))
        m_progress = forward ? 0 : 1;
    m_isForward = forward;
    m_isPlaying = true;
    m_waited = 0;
    Apply(m_progress);
}

void Tween::Stop()
{
    m_isPlaying = false;
}

void Tween::ToStart()
{
    m_isPlaying = false;
    Apply(m_progress = 0);
}

void Tween::ToEnd()
{
    m_isPlaying = false;
    Apply(m_progress = 1);
}

bool Tween::IsPlaying() const
{
    return m_isPlaying && IsRunning();
}

void Tween::OnFrame()
{
    if (!m_isPlaying)
        return;
    float dt = unscaled ? Clock::UnscaledDelta() : Clock::Delta();
    const float waits = std::min(dt, std::max(0.0f, delay - m_waited));
    m_waited += waits;
    dt -= waits;
    if (m_waited < delay)
        return;

    const float step = duration > 0 ? dt / duration : 1;
    m_progress += m_isForward ? step : -step;
    const bool isOver = m_isForward ? m_progress >= 1 - 1e-5f : m_progress <= 1e-5f;
    if (isOver && style == Style::Loop)
        m_progress -= std::floor(m_progress);
    else if (isOver)
        m_progress = m_isForward ? 1 : 0;
    if (isOver && style == Style::PingPong)
        m_isForward = !m_isForward;
    Apply(m_progress);
    if (!isOver || style != Style::Once)
        return;
    m_isPlaying = false;
    finished.Raise();
}

void Tween::Apply(float progress)
{
    const float t = curve.keys.empty() ? progress : curve.Evaluate(progress);
    const Vec4 now = from + (to - from) * t;
    RectTransform* rect = Ui::RectOf(*transform);
    const Ref<Graphic> graphic = object->Get<Graphic>();
    switch (what) {
    case What::Position:
        if (rect)
            rect->position = {now.x, now.y};
        else
            transform->SetLocalPosition({now.x, now.y, now.z});
        break;
    case What::Rotation: transform->SetLocalRotation(Quat::Euler(now.x, now.y, now.z)); break;
    case What::Scale: transform->SetLocalScale({now.x, now.y, now.z}); break;
    case What::Alpha:
        if (const Ref<CanvasGroup> canvasGroup = object->Get<CanvasGroup>())
            canvasGroup->alpha = now.x;
        else if (graphic)
            graphic->color.a = now.x;
        break;
    case What::Color:
        if (graphic)
            graphic->color = {now.x, now.y, now.z, now.w};
        break;
    }
}
} // namespace engine
