#include "app/loading/FadeScreen.h"

#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/math/LerpExts.h"
#include "core/time/Time.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

REGISTER(FadeScreen);

void FadeScreen::OnCreated()
{
    SceneObject* cover = SceneObject::Create("Cover");
    cover->transform->SetParent(transform);
    cover->layer = static_cast<int32_t>(GameDefine_Layer::SystemMessage);
    RectTransform* rect = cover->Add<RectTransform>();
    rect->anchorMin = {0, 0};
    rect->anchorMax = {1, 1};
    rect->size = {0, 0};
    cover->Add<Canvas>()->sortingOrder = std::numeric_limits<int16_t>::max();
    m_cover = cover->Add<Image>();
    m_cover->receivesTaps = false;
    m_cover->corner = 0;
    Draw(0);
}

float FadeScreen::AlphaAt(float time) const
{
    if (time >= m_endTime)
        return m_endAlpha;
    if (time <= m_startTime)
        return m_startAlpha;
    const float share = (time - m_startTime) / (m_endTime - m_startTime);
    return std::lerp(m_startAlpha, m_endAlpha, SmoothStep(share));
}

void FadeScreen::Draw(float alpha)
{
    m_fadeColor.a = std::clamp(alpha, 0.0f, 1.0f);
    m_cover->color = m_fadeColor;
}

void FadeScreen::OnFrame()
{
    if (m_elapsedTime < 0)
        return;
    m_elapsedTime += Time::unscaledDeltaTime();
    Draw(AlphaAt(m_elapsedTime));
    if (m_elapsedTime > m_endTime)
        m_elapsedTime = -1;

    // A fade that starts later is clear until then, and must go on.
    if (Alpha() == 0 && m_endAlpha <= 0)
        ForceClear();
}

void FadeScreen::ForceClear()
{
    object->SetActive(false);
    m_elapsedTime = -1;
    Draw(0);
}

// --- Nothing calls these yet ---

void FadeScreen::StartFadeScreen(float startTime, float startAlpha, float endTime, float endAlpha, Color color)
{
    m_startTime = startTime;
    m_startAlpha = startAlpha;
    m_endTime = endTime;
    m_endAlpha = endAlpha;
    m_fadeColor = color;
    m_elapsedTime = 0;
    object->SetActive(true);
    Draw(AlphaAt(0));
}

void FadeScreen::BeginBlackout()
{
    SetEnabled(false);
    m_cover->SetEnabled(false);
    if (const Ref<Camera> camera = UIManager::Instance ? UIManager::Instance->m_UICamera : nullptr) {
        m_prevClearFlags = std::exchange(camera->clear, Camera::Clear::Color);
        camera->background = {0, 0, 0, 1};
    }
}

void FadeScreen::EndBlackout()
{
    SetEnabled(true);
    m_cover->SetEnabled(true);
    if (const Ref<Camera> camera = UIManager::Instance ? UIManager::Instance->m_UICamera : nullptr)
        camera->clear = m_prevClearFlags;
}
