#pragma once
#include "engine/graphics/Camera.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

#include <vector>

// Every stage has one, not only that of the skill preview.
class PreviewSceneRoot : public Component {
public:
    void OnCreated() override { Current = this; }

    // Is null while no stage is loaded.
    static inline Ref<PreviewSceneRoot> Current;

    // Hits use this camera when no battle camera is current.
    Ref<Camera> m_previewCamera;

    // Nothing reads these two.
    std::vector<Ref<Transform>> m_spawnPoints;
    Ref<Component> betweenTransformFollow;
    FIELDS_OF(PreviewSceneRoot, Component, m_previewCamera, m_spawnPoints, betweenTransformFollow)
};
