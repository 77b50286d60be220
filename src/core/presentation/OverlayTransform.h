#pragma once
#include "engine/Component.h"

#include <string>

// Lies on a bone of the fighter that it belongs to.
class OverlayTransform : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

    std::string m_targetNodeName;
    bool m_bOverlayPosition = false, m_bOverlayRotation = false, m_bOverlayScale = false;
    FIELDS_OF(OverlayTransform, Component, m_targetNodeName, m_bOverlayPosition, m_bOverlayRotation, m_bOverlayScale)

private:
    Ref<Transform> m_target;
};
