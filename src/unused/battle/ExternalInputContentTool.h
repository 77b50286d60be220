#pragma once
#include "battle/ui/input/IExternalInput.h"
#include "engine/base/Object.h"
#include "unused/battle/KeyMappingData_ContentTool.h"

#include <vector>

// Lets fixed keys steer the fighter of the authoring scene. Up and down are ignored.
class ExternalInputContentTool : public IExternalInput {
public:
    void Initialize(InputController* controller) override;
    void OnUpdateActionButtons(std::span<const Ref<UIActionButton>> buttons) override;
    bool IsJoysticInput() const override;
    Vec2 GetJoysticValue() const override;
    void CheckPressActionButtons() override;
    void CheckResetActionButtons() override;

    void OnUpdate() override {}

private:
    bool IsHeld(std::string_view direction) const;

    std::vector<Ref<UIActionButton>> m_actionButtons;
    KeyMappingData_ContentTool m_keyMappingData;
};
