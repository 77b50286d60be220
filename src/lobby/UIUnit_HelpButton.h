#pragma once
#include "engine/scene/Component.h"

// Opens a page of the guide. Shown only when the page exists.
class UIUnit_HelpButton : public Component {
public:
    void SetData(int32_t helpIndex);
    FIELDS_OF(UIUnit_HelpButton, Component)
};
