#include "app/widgets/UIFlowText.h"

#include "engine/scene/SceneObject.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

REGISTER(UIFlowText);

Ref<RectTransform> UIFlowText::LabelRect() const
{
    return m_targetText->object->Get<RectTransform>();
}

float UIFlowText::GetFlowAreaWidth() const
{
    return m_rectParent->LaidOutSize().x;
}

float UIFlowText::GeTextAreaWidth() const
{
    return LabelRect()->LaidOutSize().x;
}

void UIFlowText::Initialize()
{
    m_lastText = m_targetText->text;
    const float width = m_targetText->PreferredWidth();
    LabelRect()->pivot = {1, 0.5f};
    LabelRect()->SetWidth(width);
    const bool flows = IsNeedFlow();
    m_startPos = flows ? Vec2{width + m_startPadding, m_noFlowPosition.y} : Vec2{};
    m_endPosX = flows ? -GetFlowAreaWidth() - m_endPadding : 0;
}

void UIFlowText::SetText(std::string text)
{
    m_targetText->text = std::move(text);
    Initialize();
    LabelRect()->position = IsNeedFlow() ? m_startPos : m_noFlowPosition;
}

void UIFlowText::OnEnabled()
{
    if (m_isAutoCheck && m_targetText && m_rectParent)
        Initialize();
}

void UIFlowText::OnFrame()
{
    if (!m_targetText || !m_rectParent)
        return;
    if (m_isAutoCheck && m_targetText->text != m_lastText)
        Initialize();
    if (!IsNeedFlow())
        return;

    Vec2& position = LabelRect()->position;
    position.x -= m_moveSpeed * Clock::UnscaledDelta();
    if (position.x >= m_endPosX)
        return;
    position = m_startPos;
    if (const std::function<void()> passEnded = m_onEndPos)
        passEnded();
}
