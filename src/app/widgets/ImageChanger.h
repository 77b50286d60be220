#pragma once
#include "engine/scene/Component.h"

// Switches an image between preset sprites.
class ImageChanger : public Component {
public:
    struct ImageChangeInfo {
        std::string atlasName;
        std::string spriteName;
        FIELDS(ImageChangeInfo, atlasName, spriteName)
    };

    // Shows the preset at `index` as soon as its atlas is loaded. An index out of range changes nothing.
    void Change(Image* image, int32_t index, bool nativeSize = false) const;

    std::vector<ImageChangeInfo> m_changeInfo;
    FIELDS_OF(ImageChanger, Component, m_changeInfo)
};
