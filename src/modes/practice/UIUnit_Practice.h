#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

class Character;

// The buttons that practice adds to the HUD.
// Its template is "Prefabs/UI_Data/Canvas_Unit/ingame/UIUnit_Practice", which covers the whole screen.
class UIUnit_Practice : public UIBase {
public:
    // Puts both fighters back on their marks, but only while both are idle.
    void OnClickResetposition();

    void OnClickRgMax();
    void OnClickCoolTimeReset();

    // Opens or closes the choice of the partner's behaviour. The fight pauses while it is open.
    void OnOpenAISelect();

    // `type` is a value of NetCodePracticeType.
    void OnClickAIBehaviour(int32_t type);

    static void ResetCoolTime(Character* fighter);

    void OnEnabled() override;

private:
    void SetObjAIButtons();
    void SetAICheckmark();

    Child<SceneObject> m_objAiSelectGroup;
    std::vector<Ref<SceneObject>> m_objDebugAIButtons;

    // One mark for each value of NetCodePracticeType.
    std::vector<Child<SceneObject>> m_objCheckMarks;

    FIELDS_OF(UIUnit_Practice, UIBase, m_objAiSelectGroup, m_objDebugAIButtons, m_objCheckMarks)
    METHODS(UIUnit_Practice, OnClickResetposition, OnClickRgMax, OnClickCoolTimeReset, OnOpenAISelect,
            OnClickAIBehaviour)
};
