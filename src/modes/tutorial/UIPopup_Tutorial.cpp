#include "modes/tutorial/UIPopup_Tutorial.h"

#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "app/widgets/UIUnit_TypingLabel.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "data/tables/texts/StringTable.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "modes/tutorial/TutorialController.h"

REGISTER(UIPopup_Tutorial, "P_Tutorial_canvas");

void UIPopup_Tutorial::Initialize()
{
    UIBase::Initialize();
    m_objFreeBattleAsk->SetActive(false);
    m_objNextHint->SetActive(true);
    for (SceneObject* key : m_objKey)
        EngineExts::SafeSetActive(key, false);
    EnableGuardGuide(false);
    EnableSkip(true);
}

bool UIPopup_Tutorial::EscapeEvent()
{
    UIManager::Instance->OpenSystemTimeNotice(
        TableData::StringTable::ByTag("System.Corvane.Tutorial.TimeNotice.CanNotExit.Name"), 2);
    return true;
}

// --- The dialogue ---

void UIPopup_Tutorial::EnableBody(bool enable)
{
    m_objBody->SetActive(enable);
    if (enable)
        SoundManager::Instance()->PlaySound(StringDefine::TutorialGuideSoundPath);
}

void UIPopup_Tutorial::SetDesc(std::string desc, float tick)
{
    m_txtDesc->SetText(std::move(desc));
    m_txtDesc->StartTyping(tick);
}

bool UIPopup_Tutorial::IsEndDesc() const
{
    return m_txtDesc->IsEnd;
}

void UIPopup_Tutorial::SkipDesc()
{
    m_txtDesc->Skip();
}

void UIPopup_Tutorial::SpineLeft()
{
    m_spineTransform->position = m_spineLeftPosion;
    m_descTransform->position = m_descRightPosion;
    PlaceTail({0, 0}, m_bubbleTailRightPosion, /*isMirrored=*/false);
}

void UIPopup_Tutorial::SpineRight()
{
    m_spineTransform->position = m_spineRightPosion;
    m_descTransform->position = m_descLeftPosion;
    PlaceTail({1, 0}, m_bubbleTailLeftPosion, /*isMirrored=*/true);
}

void UIPopup_Tutorial::PlaceTail(Vec2 anchor, Vec2 position, bool isMirrored)
{
    m_bubbleTailTransform->anchorMin = anchor;
    m_bubbleTailTransform->anchorMax = anchor;
    m_bubbleTailTransform->position = position;
    if (m_bubbleTailFlip)
        m_bubbleTailFlip->flipX = isMirrored;
}

// --- Highlights ---

void UIPopup_Tutorial::SetHighlight(Transform* child)
{
    RectTransform* control = child->object->Get<RectTransform>();
    if (!control)
        return;
    const Ref<SceneObject> ring = Instantiate(m_objRing, child);
    ring->transform->SetSiblingIndex(0);
    ring->SetActive(true);
    m_lifted.push_back({control, ring, child->Parent(), child->SiblingIndex(), child->object->layer, control->anchorMin,
                        control->anchorMax, control->position, control->size});

    // A control that stretches with its parent would fill the whole layer. The pad's controls hang on the lower corners
    // of the screen, and follow them when the player resizes the window.
    const Vec3 place = child->Position();
    control->size = control->LaidOutSize();
    child->SetParent(m_transHighlight->transform);
    control->anchorMin = control->anchorMax = {child->LocalPosition().x > 0 ? 1.0f : 0.0f, 0};
    child->SetPosition(place);
    child->SetSiblingIndex(0);
    child->object->SetLayerBelow(object->layer);
}

void UIPopup_Tutorial::ClearHighlights()
{
    for (const Lifted& lifted : std::exchange(m_lifted, {})) {
        RectTransform* control = lifted.control;
        if (!control || !lifted.originParent)
            continue;
        Destroy(lifted.ring);
        control->transform->SetParent(lifted.originParent);
        control->transform->SetSiblingIndex(lifted.siblingIndex);
        control->anchorMin = lifted.anchorMin;
        control->anchorMax = lifted.anchorMax;
        control->position = lifted.position;
        control->size = lifted.size;
        control->object->SetLayerBelow(lifted.layer);
    }
}

// --- Guides and buttons ---

void UIPopup_Tutorial::EnableKey(int32_t index, bool enable)
{
    if (index >= 0 && index < std::ssize(m_objKey))
        EngineExts::SafeSetActive(m_objKey[index], enable);
}

void UIPopup_Tutorial::EnableGuardGuide(bool enable)
{
    m_objGuardGuide->SetActive(enable);
}

void UIPopup_Tutorial::EnableSkip(bool enable)
{
    m_objSkip->SetActive(enable);
}

void UIPopup_Tutorial::ShowFreeBattleAsk()
{
    m_objFreeBattleAsk->SetActive(true);
    m_objNextHint->SetActive(false);
}

void UIPopup_Tutorial::SetFreeBattleCallback(Action onClickGoToLobby, Action onClickFreeBattle)
{
    m_onClickGoToLobby = std::move(onClickGoToLobby);
    m_onClickFreeBattle = std::move(onClickFreeBattle);
}

void UIPopup_Tutorial::OnClickNext()
{
    TutorialController::OnTouch();
}

void UIPopup_Tutorial::OnClickSkip()
{
    if (m_onClickSkip)
        m_onClickSkip();
}

void UIPopup_Tutorial::OnClickGotoLobby()
{
    if (m_onClickGoToLobby)
        m_onClickGoToLobby();
}

void UIPopup_Tutorial::OnClickDoFreeBattle()
{
    if (m_onClickFreeBattle)
        m_onClickFreeBattle();
}

// --- Nothing calls these yet ---

void UIPopup_Tutorial::SetKeyText(int32_t index, std::string key)
{
    if (index >= 0 && index < std::ssize(m_txtKey) && m_txtKey[index])
        m_txtKey[index]->text = std::move(key);
}
