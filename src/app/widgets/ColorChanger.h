#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

// Switches an image, a label and a gradient between preset colours. Each of the three may be missing.
class ColorChanger : public Component {
public:
    struct ColorChangeInfo {
        Color color;
        Gradient gradient;
        FIELDS(ColorChangeInfo, color, gradient)
    };

    // Applies the preset at `index` of m_changeInfo. An index out of range changes nothing.
    void Change(int32_t index);

    // Resets the image's colour to opaque white. The label and the gradient keep theirs.
    void Empty();

    Ref<Text> m_text;
    Ref<Image> m_image;
    Ref<Graphic> m_gradient;
    std::vector<ColorChangeInfo> m_changeInfo;
    FIELDS_OF(ColorChanger, Component, m_text, m_image, m_gradient, m_changeInfo)
};
