#pragma once
#include "engine/base/Object.h"
#include "engine/math/Math.h"

#include <vector>

// Flashes an effect where a finger lands, except in a battle. The UIManager owns it and calls Update in every frame.
class TouchMarker {
public:
    static constexpr size_t POOL_SIZE = 3;

    TouchMarker(Camera* uiCamera, Canvas* rootCanvas, Transform* parent);

    // Makes the markers once, below the parent or, without one, below `root`. Does nothing while their template isn't
    // loaded.
    void MakeTouchMarkPool(Transform* root);
    void Update();

private:
    void Show(Vec2 screenPosition);

    Ref<Camera> m_uiCamera;
    Ref<RectTransform> m_rootRect;
    Ref<Transform> m_parent;
    std::vector<Ref<SceneObject>> m_pool;
    size_t m_lastTouchCount = 0;
    size_t m_touchMarkNextIndex = 0;
};
