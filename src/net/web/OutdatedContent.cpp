#include "net/web/OutdatedContent.h"

#include "app/ui/PictureHold.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"

REGISTER(OutdatedContent);

void OutdatedContent::FadeDuring(const WebCall& call, std::initializer_list<SceneObject*> parts)
{
    for (SceneObject* part : parts) {
        OutdatedContent& content = *part->GetOrAdd<OutdatedContent>();
        if (!content.m_call.IsPending())
            content.m_secondsAwaited = 0;
        content.m_call = call;
    }
}

void OutdatedContent::OnLateFrame()
{
    // The busy indicator (the template LateSpinner) appears when the content has gone.
    constexpr float FadeTime = 0.3f; // seconds
    m_secondsAwaited = m_call.IsPending() ? m_secondsAwaited + Clock::UnscaledDelta() : 0;
    const float faded = (m_secondsAwaited - static_cast<float>(PictureHold::ForPress)) / FadeTime;
    object->GetOrAdd<CanvasGroup>()->alpha = 1 - std::clamp(faded, 0.f, 1.f);
}
