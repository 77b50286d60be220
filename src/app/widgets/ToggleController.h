#pragma once
#include "core/ids.h"
#include "core/ids/settings.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

#include <vector>

// Switches objects with the Toggle on its own object, and plays a sound when that is clicked.
class ToggleController : public Component, public TapHandler {
public:
    void OnChangedToggle(bool on);
    void OnClickSound();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerClick(const PointerEvent& tap) override;

    UISoundFileType m_clickSoundType = UISoundFileType::ButtonClick_Tab;

    // Shown while the toggle is on.
    std::vector<Ref<SceneObject>> m_activeObject;

    // Shown while the toggle is off.
    std::vector<Ref<SceneObject>> m_deactiveObject;

    // Whether the toggle's value is applied each time this component is enabled.
    bool m_enableRefresh = true;

    FIELDS_OF(ToggleController, Component, m_clickSoundType, m_activeObject, m_deactiveObject, m_enableRefresh)

private:
    Ref<Toggle> m_toggle;
    Subscription m_changes;
};
