#pragma once
#include "engine/scene/Component.h"

#include <string>

// Names another object of the same tree, for a template that can't refer to it directly. No template has this component
// yet.
class ObjectName : public Component {
public:
    // Searches from the topmost ancestor down. Returns null when no object has the name.
    Transform* FindObject() const;

    std::string FindObjectName;
    FIELDS_OF(ObjectName, Component, FindObjectName)
};
