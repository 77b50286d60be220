#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Scrolls a label from right to left, again and again, when its text is wider than the area in which it shows.
class UIFlowText : public Component {
public:
    // Makes the label as wide as its text, and works out where a pass begins and ends.
    void Initialize();

    // Shows the text from the beginning of a pass.
    void SetText(std::string text);

    // `passEnded` runs each time the text has left the area.
    void SetCallback(std::function<void()> passEnded) { m_onEndPos = std::move(passEnded); }

    bool IsNeedFlow() const { return GeTextAreaWidth() > GetFlowAreaWidth(); }

    float GetFlowAreaWidth() const;
    float GeTextAreaWidth() const;

    void OnEnabled() override;
    void OnFrame() override;

    // Notices by itself when somebody else changes the label's text.
    bool m_isAutoCheck = true;

    Ref<Text> m_targetText;
    Ref<RectTransform> m_rectParent;

    // Where a text stands that needs no scrolling. Positions are those of the label's right end.
    Vec2 m_noFlowPosition;

    int32_t m_moveSpeed = 10;   // units a second
    int32_t m_startPadding = 0; // canvas units between the area's right edge and a text that begins a pass
    int32_t m_endPadding = 0;   // canvas units that a text goes on after it has left the area

    FIELDS_OF(UIFlowText, Component, m_isAutoCheck, m_targetText, m_rectParent, m_noFlowPosition, m_moveSpeed,
              m_startPadding, m_endPadding)

private:
    Ref<RectTransform> LabelRect() const;

    std::string m_lastText;
    Vec2 m_startPos;
    float m_endPosX = 0;
    std::function<void()> m_onEndPos;
};
