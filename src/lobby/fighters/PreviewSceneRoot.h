#pragma once
#include "engine/scene/Component.h"

// Marks the stage of the skill preview.
class PreviewSceneRoot : public Component {
public:
    void OnCreated() override { Current = this; }

    // Is null outside the preview.
    static inline Ref<PreviewSceneRoot> Current;

    Ref<Camera> m_previewCamera;
};
