#pragma once
#include "engine/scene/Component.h"

// Lets its object survive scene loads.
class DontDestroy : public Component {
public:
    void OnCreated() override;
    FIELDS_OF(DontDestroy, Component)
};
