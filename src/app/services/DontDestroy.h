#pragma once
#include "engine/scene/Component.h"

// Lets its object survive scene loads. No template has this component yet.
class DontDestroy : public Component {
public:
    void OnCreated() override;
    FIELDS_OF(DontDestroy, Component)
};
