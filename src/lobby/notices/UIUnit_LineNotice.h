#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

class UIFlowText;

// Shows the operator's notices one after another in a single line. One that is too long for it scrolls.
class UIUnit_LineNotice : public UIBase {
public:
    // Starts again with the first notice.
    void ShowNoticeList();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void OnNextNotice();

    std::vector<std::string> m_noticeList;
    int32_t m_noticeIndex = -1;

    // The notice doesn't scroll, so the next one comes after a delay.
    bool m_isDelayNext = false;

    double m_lastUpdateTime = 0;

    float m_noFlowDelay = 5; // seconds
    Child<UIFlowText> m_flowText;

    // Is as wide as the text that shows, and carries the icon and the ground.
    Child<RectTransform> m_iconArea;

    FIELDS_OF(UIUnit_LineNotice, UIBase, m_noFlowDelay, m_flowText, m_iconArea)
};
