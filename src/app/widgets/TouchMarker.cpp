#include "app/widgets/TouchMarker.h"

#include "app/scenes/SceneManager.h"
#include "assets/AssetBundleManager.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

TouchMarker::TouchMarker(Camera* uiCamera, Canvas* rootCanvas, Transform* parent)
    : m_uiCamera(uiCamera), m_parent(parent)
{
    if (rootCanvas)
        m_rootRect = rootCanvas->object->Get<RectTransform>();
}

void TouchMarker::MakeTouchMarkPool(Transform* root)
{
    if (!m_pool.empty() || !AssetBundleManager::Instance())
        return;
    SceneObject* original = AssetBundleManager::Instance()->GetAsset(StringDefine::FX_UI_Touch_ResourcePath);
    while (original && m_pool.size() < POOL_SIZE) {
        m_pool.push_back(Instantiate(original, m_parent ? m_parent.Get() : root));
        m_pool.back()->SetActive(false);
    }
}

void TouchMarker::Update()
{
    const std::vector<Touch>& touches = Input::Touches();
    if (SceneManager::IsInGameSceneCurrent() || touches.size() == m_lastTouchCount)
        return;
    for (const Touch& touch : touches)
        if (touch.phase == Touch::Phase::Began)
            Show(touch.position);
    m_lastTouchCount = touches.size();
}

// A root canvas that is an overlay needs no camera.
void TouchMarker::Show(Vec2 screenPosition)
{
    const std::optional<Vec2> place = m_rootRect ? m_rootRect->FromScreen(screenPosition, m_uiCamera) : std::nullopt;
    if (m_pool.empty() || !place)
        return;
    m_touchMarkNextIndex = (m_touchMarkNextIndex + 1) % POOL_SIZE;
    SceneObject* marker = m_pool[m_touchMarkNextIndex];
    if (!marker)
        return;

    // Switching the marker off and on restarts its effect.
    marker->SetActive(false);
    marker->transform->SetLocalPosition({place->x, place->y, 0});
    marker->SetActive(true);
}
