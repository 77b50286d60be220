#pragma once
#include "app/ui/UIBase.h"
#include "core/text/StringDefine.h"

// Puts its element, with all below it, on a layer each time it is enabled. No template has this component yet.
class UIUnit_LayerSetting : public UIBase {
public:
    void OnEnabled() override;

    std::string m_layerName{StringDefine::Layer_Event};
    bool m_onEnable = true; // without it, the component does nothing
    FIELDS_OF(UIUnit_LayerSetting, UIBase, m_layerName, m_onEnable)
};
