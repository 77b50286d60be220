#pragma once
// Only the components for developers' test scenes use these.
#include "core/ids.h"
#include "core/ids/core.h"

#include <string_view>

// What a class tells authoring tools about its members. The game itself reads none of it.

// A box of text beside a field.
struct InfoBoxAttribute {
    std::string_view m_infoText;

    // Chooses the icon of the box.
    InfoBoxMessageType m_infoType = InfoBoxMessageType::Info;

    // Names a bool field or method of the same object. The box shows while that is true, or always without a name.
    std::string_view m_showCondition = {};

    // Hides the field, so that only the box is seen.
    bool m_hideProperty = false;
};

// Shows a field only while another property of the object has a certain value.
struct ShowIfAttribute {
    std::string_view comparedPropertyName;
    Value comparedValue;
};

// Offers a method as a check of the validation tool.
struct ClientValidate {
    std::string_view MethodName;
    std::string_view Title;
};

// Gives a field a label and a tooltip of its own.
struct FieldInfoAttribute {
    std::string_view FieldName;
    std::string_view FieldTooltip;
};

// Marks a field that a template must fill. The tool shows the message while the field is empty.
struct RequiredAttribute {
    std::string_view Msg;
};
