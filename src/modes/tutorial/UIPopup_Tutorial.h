#pragma once
#include "app/ui/UIBase.h"
#include "engine/math/Math.h"
#include "engine/scene/Child.h"

#include <functional>

class UIUnit_TypingLabel;

// The popup in which the tutorial runs: the coach with a speech bubble, a layer on which controls of the pad stand out,
// and the buttons that leave the tutorial. While its body is hidden, touches go through to the pad.
class UIPopup_Tutorial : public UIBase {
public:
    using Action = std::function<void()>;

    void Initialize() override;

    // Says that the tutorial can't be left with the back key.
    bool EscapeEvent() override;

    // The body is the coach, the bubble and the area whose touch advances the dialogue.
    void EnableBody(bool enable);

    // Starts to type a line. `tick` is the seconds for each character.
    void SetDesc(std::string desc, float tick);
    bool IsEndDesc() const;
    void SkipDesc();

    // These put the coach on one side, and the bubble on the other.
    void SpineLeft();
    void SpineRight();

    // Lifts a control above the body's shade and draws a ring around it. It keeps its place and size on the screen, but
    // takes no touches until ClearHighlights puts it back.
    void SetHighlight(Transform* child);
    void ClearHighlights();

    // Does nothing for a key guide that the template lacks. The tutorial only ever hides one.
    void EnableKey(int32_t index, bool enable);

    void EnableGuardGuide(bool enable);
    void EnableSkip(bool enable);
    void ShowFreeBattleAsk();

    // A button without an action does nothing.
    void SetFreeBattleCallback(Action onClickGoToLobby, Action onClickFreeBattle);

    void SetSkipCallback(Action onClickSkip) { m_onClickSkip = std::move(onClickSkip); }

    void OnClickNext();
    void OnClickSkip();
    void OnClickGotoLobby();
    void OnClickDoFreeBattle();

    // Does nothing for a key guide that the template lacks. Nothing calls this yet.
    void SetKeyText(int32_t index, std::string key);

private:
    // A control on the highlight layer, with what it takes to put it back.
    struct Lifted {
        Ref<RectTransform> control;
        Ref<SceneObject> ring;
        Ref<Transform> originParent;
        int32_t siblingIndex = 0;
        int32_t layer = 0;
        Vec2 anchorMin;
        Vec2 anchorMax;
        Vec2 position;
        Vec2 size;
    };

    void PlaceTail(Vec2 anchor, Vec2 position, bool isMirrored);

    Child<RectTransform> m_transHighlight;
    Child<UIUnit_TypingLabel> m_txtDesc;
    Child<RectTransform> m_spineTransform;
    Child<RectTransform> m_descTransform;
    Child<RectTransform> m_bubbleTailTransform;
    Ref<Graphic> m_bubbleTailFlip;

    // "Left" and "Right" say where the part itself stands. The tail's places are named after those of its bubble.
    Vec2 m_spineLeftPosion;
    Vec2 m_spineRightPosion;
    Vec2 m_descLeftPosion;
    Vec2 m_descRightPosion;
    Vec2 m_bubbleTailLeftPosion;
    Vec2 m_bubbleTailRightPosion;

    Child<SceneObject> m_objFreeBattleAsk;
    Child<SceneObject> m_objBody;
    Child<SceneObject> m_objSkip;
    std::vector<Ref<SceneObject>> m_objKey;
    std::vector<Ref<Text>> m_txtKey;
    Child<SceneObject> m_objGuardGuide;

    // Is copied for each lifted control.
    Child<SceneObject> m_objRing;

    // Says that a touch goes on, until the last choice takes its place.
    Child<SceneObject> m_objNextHint;

    Action m_onClickGoToLobby;
    Action m_onClickFreeBattle;
    Action m_onClickSkip;
    std::vector<Lifted> m_lifted;

    FIELDS_OF(UIPopup_Tutorial, UIBase, m_transHighlight, m_txtDesc, m_spineTransform, m_descTransform,
              m_bubbleTailTransform, m_bubbleTailFlip, m_spineLeftPosion, m_spineRightPosion, m_descLeftPosion,
              m_descRightPosion, m_bubbleTailLeftPosion, m_bubbleTailRightPosion, m_objFreeBattleAsk, m_objBody,
              m_objSkip, m_objKey, m_txtKey, m_objGuardGuide, m_objRing, m_objNextHint)
    METHODS(UIPopup_Tutorial, OnClickNext, OnClickSkip, OnClickGotoLobby, OnClickDoFreeBattle)
};
