#pragma once
#include "engine/scene/Component.h"

#include <string>

// Copies the position, rotation or scale of a bone of the fighter above this object, in every frame. The bone is looked
// up once, on creation; when it isn't found, the component does nothing. No template has this component yet.
class OverlayTransform : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

    std::string m_targetNodeName; // the bone
    bool m_bOverlayPosition = false;
    bool m_bOverlayRotation = false;
    bool m_bOverlayScale = false;
    FIELDS_OF(OverlayTransform, Component, m_targetNodeName, m_bOverlayPosition, m_bOverlayRotation, m_bOverlayScale)

private:
    Ref<Transform> m_target;
};
