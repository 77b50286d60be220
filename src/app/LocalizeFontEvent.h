#pragma once
#include "engine/Component.h"

// Gives the text beside it the font of the chosen language, each time it is shown.
class LocalizeFontEvent : public Component {
public:
    void OnEnabled() override;
    FIELDS_OF(LocalizeFontEvent, Component)
};
