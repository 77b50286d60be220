#pragma once
#include "engine/scene/Component.h"

// Gives the Text on the same object the font of the current language each time the object is shown. UIBase adds this
// component to every text that lies below it when it is created.
class LocalizeFontEvent : public Component {
public:
    void OnEnabled() override;
    FIELDS_OF(LocalizeFontEvent, Component)
};
