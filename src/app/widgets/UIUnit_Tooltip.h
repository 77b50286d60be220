#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Child.h"
#include "engine/scene/Component.h"

#include <string>

// The one tooltip that all labels share. It moves to whichever asks for it.
class UIUnit_Tooltip : public Component {
public:
    // Shows the tooltip at a point of `parent`, from (0, 0) at its lower left to (1, 1) at its upper right. The first
    // call loads the template, so the tooltip then appears a little later, or never when that fails.
    static void Create(Transform* parent, Vec2 anchor, const std::string& text);

    // Places the box at that point, on the side that faces away from the parent.
    void SetAnchor(Vec2 anchor);

    void SetText(const std::string& text);
    void OnClickClose();

private:
    void Show(Transform* parent, Vec2 anchor, const std::string& text);

    static inline Ref<UIUnit_Tooltip> m_cachedTooltip;

    Child<RectTransform> m_anchor;
    Child<Text> m_text;
    FIELDS_OF(UIUnit_Tooltip, Component, m_anchor, m_text)
    METHODS(UIUnit_Tooltip, OnClickClose)
};
