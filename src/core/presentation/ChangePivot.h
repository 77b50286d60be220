#pragma once
#include "engine/Component.h"

#include <string>

// Moves its object so that a node below it comes to stand where the object's parent is.
class ChangePivot : public Component {
public:
    void OnCreated() override;

    std::string nodeName;
    FIELDS_OF(ChangePivot, Component, nodeName)
};
