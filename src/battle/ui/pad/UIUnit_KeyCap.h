#pragma once
#include "app/settings/KeyData.h"
#include "core/ids/controls.h"
#include "engine/scene/Child.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <optional>

// Shows the key that a control of the pad is bound to, and follows when it is rebound or the keyboard's layout changes.
// An action without a key shows no cap.
class UIUnit_KeyCap : public Component {
public:
    void OnCreated() override;

    void OnEnabled() override { OnFrame(); }

    void OnFrame() override;

    KeySettingType m_action = KeySettingType::None;
    Child<RectTransform> m_rectCap;
    Ref<Text> m_txtKey;
    FIELDS_OF(UIUnit_KeyCap, Component, m_action, m_rectCap, m_txtKey)

private:
    std::optional<GameData::KeyData> m_shown;
};
