#pragma once
#include "qa/agent/OruUIObject.h"

#include <span>

namespace Oru::Helpers {
// The queries of the automation host. Each walks the active objects anew, so it always tells of the current frame.
class OruUIHelper {
public:
    using Elements = std::vector<OruUIObject>;
    using CustomObjects = std::vector<OruCustomUIObject>;
    using ComponentEntries = std::vector<std::vector<std::string>>;

    // x, y, width and height, as fractions of the screen. An object counts when its centre lies inside or on the edge.
    using Area = std::span<const double>;

    static OruUIHelper& GetInstance();

    // The size that fractions refer to: the device's own when the engine's screen agrees with it in width or height.
    int32_t ScreenWidth() const;
    int32_t ScreenHeight() const;

    // These ignore 0 and less.
    void SetDevicePhysicalWidth(int32_t width);
    void SetDevicePhysicalHeight(int32_t height);

    static std::string GetScene();
    static std::vector<std::string> GetSceneList();

    // One tree for each active root object.
    static Elements GetUIHierachy();
    static Elements GetUIHierachyAllComponents();

    // Whether the object carries a text, a button, an image or a raw image.
    static bool IsCanvas(const SceneObject& object);

    // These find nothing for an empty name or text. They throw when there is something to test against an area of less
    // than four numbers.
    static Elements GetSceneObjectListByText(std::string_view text, Area area);
    static Elements GetSceneObjectListBySprite(std::string_view sprite, Area area);
    static Elements GetSceneObjectListByTexture(std::string_view texture, Area area);
    static Elements GetSceneObjectListByName(std::string_view name, Area area);
    static Elements GetSceneObjectListByPosition(Area area);
    static Elements GetSceneObjectListByMarker(std::string_view marker);

    // Only registered classes can be named, and only the members in their FIELDS can be read. So no token or key is
    // ever within the host's reach.
    static std::vector<std::string> GetAllComponentTypes();
    static Json GetComponentInfo(const ClassInfo& type);

    // These match components of exactly the named classes, and throw when a class is named twice.
    static CustomObjects GetCustomObjectListByPosition(const ComponentEntries& entries, Area area);
    static CustomObjects GetCustomObjectListByMarker(const ComponentEntries& entries, std::string_view marker,
                                                     Area area);
    static CustomObjects GetCustomObjectListByName(const ComponentEntries& entries, std::string_view name, Area area);

    // Each entry is a class, a member and the text that the member's value must have.
    static CustomObjects GetCustomObjectListByValue(const ComponentEntries& entries, Area area);

    OruUIHelper();

private:
    bool UsesPhysicalSize() const;

    int32_t m_physicalWidth = 0;  // pixels
    int32_t m_physicalHeight = 0; // pixels
};
} // namespace Oru::Helpers
