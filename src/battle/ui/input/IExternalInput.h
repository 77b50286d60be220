#pragma once
#include "battle/Fwd.h"
#include "engine/math/Math.h"

#include <span>

// Makes a keyboard or a game pad look like the touch controls: it presses the buttons on the screen, and reports a
// digital stick.
class IExternalInput {
public:
    virtual ~IExternalInput() = default;

    virtual void Initialize(InputController* controller) = 0;

    // Runs when the view of the buttons has been built, and takes the buttons to press.
    virtual void OnUpdateActionButtons(std::span<const Ref<UIActionButton>> buttons) = 0;
    virtual bool IsJoysticInput() const = 0;
    virtual Vec2 GetJoysticValue() const = 0;

    // These press the buttons whose keys went down, and release those whose keys went up.
    virtual void CheckPressActionButtons() = 0;
    virtual void CheckResetActionButtons() = 0;

    // Runs first in each update of the input controller.
    virtual void OnUpdate() = 0;
};
