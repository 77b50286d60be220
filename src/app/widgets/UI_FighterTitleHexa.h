#pragma once
#include "engine/scene/Component.h"

// A badge that floats in the middle of the picture, just behind a fighter, and faces the camera. No template has this
// component yet.
class UI_FighterTitleHexa : public Component {
public:
    void OnFrame() override;
    void OnDisabled() override;

    // Lets the badge's animation run also while the game's time stands still, until the badge is hidden. Nothing calls
    // this yet.
    void StartAnimation();

    // The fighter's actor.
    Ref<Component> Owner;
    FIELDS_OF(UI_FighterTitleHexa, Component)
};
