#pragma once
#include "engine/scene/Component.h"

#include <string>

// Shifts its object once, on creation, so that the descendant called `nodeName` lies at the parent's origin. The shift
// doesn't allow for a rotated or scaled parent. Nothing moves when there is no such descendant. No template has this
// component yet.
class ChangePivot : public Component {
public:
    void OnCreated() override;

    std::string nodeName;
    FIELDS_OF(ChangePivot, Component, nodeName)
};
