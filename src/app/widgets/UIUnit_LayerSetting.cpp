#include "app/widgets/UIUnit_LayerSetting.h"

#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

REGISTER(UIUnit_LayerSetting);

void UIUnit_LayerSetting::OnEnabled()
{
    const int32_t layer = LayerNumber(m_layerName);
    if (m_onEnable && layer >= 0 && object->layer != layer)
        object->SetLayerBelow(layer);
}
