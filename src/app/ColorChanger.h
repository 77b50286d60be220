#pragma once
#include "engine/Component.h"
#include "engine/Curve.h"

// Switches a picture and a label between preset colours.
class ColorChanger : public Component {
public:
    struct ColorChangeInfo {
        Color color;
        Gradient gradient;
        FIELDS(ColorChangeInfo, color, gradient)
    };

    void Change(int32_t index); // an unknown index changes nothing
    void Empty();

    Ref<Text> m_text;
    Ref<Image> m_image;
    Ref<Graphic> m_gradient;
    std::vector<ColorChangeInfo> m_changeInfo;
    FIELDS_OF(ColorChanger, Component, m_text, m_image, m_gradient, m_changeInfo)
};
