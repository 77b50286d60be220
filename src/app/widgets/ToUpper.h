#pragma once
#include "engine/scene/Component.h"

// Keeps the text of the label on its object in upper case. No template has this component yet.
class ToUpper : public Component {
public:
    // Follows the rules that hold in every language.
    static std::string Convert(const std::string& text);

    void OnCreated() override;

    FIELDS_OF(ToUpper, Component)
};
