#pragma once
#include "engine/scene/Component.h"

#include <array>
#include <optional>

// Places on the screen are fractions of its size, measured from its top left corner.
using ScreenFractionPoint = std::array<double, 2>;
using ScreenFractionRect = std::array<double, 4>; // x, y, width, height

// Put this on an object to give it a name by which the automation host finds it. No template has this component yet.
class OruMarker : public Component {
public:
    std::string Marker;

    FIELDS_OF(OruMarker, Component, Marker)
};

// What the agent tells of one scene object. The host reads the members in this order.
struct OruUIObject {
    std::vector<std::string> clazz;
    std::string name;

    // Of "button", "text", "image" and "texture", those that apply.
    std::vector<std::string> type;

    ScreenFractionPoint position{};
    ScreenFractionRect rect{};
    std::string marker;
    std::string text;
    std::string sprite;
    std::string texture;
    int32_t instanceId = 0;
    std::vector<OruUIObject> children;

    // An object that is no UI element gets only its name, id and marker.
    void SetObject(const SceneObject& object);

    // Also lists the classes of all its components.
    void SetObjectAllComponents(const SceneObject& object);

    FIELDS(OruUIObject, clazz, name, type, position, rect, marker, text, sprite, texture, instanceId, children)

private:
    void SetCanvasObject(const SceneObject& object);
};

// What the agent tells of an object whose components match a query.
struct OruCustomUIObject {
    // The value of the member that the query asked for.
    struct Property {
        std::string className;
        std::string member;
        std::string value;
    };

    std::vector<std::string> clazz;
    std::string name;

    // These two stay 0 unless a matched component belongs to the UI toolkit.
    ScreenFractionPoint position{};
    ScreenFractionRect rect{};

    std::string marker;
    std::vector<Property> properties;
    int32_t instanceId = 0;

    void SetObject(const SceneObject& object, const std::vector<const Component*>& matched);
    Json ToJson() const;
};
