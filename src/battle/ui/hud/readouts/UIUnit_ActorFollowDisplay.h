#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/Text.h"

class Character;

// A developer's readout of the state of both fighters. Nothing makes one yet, and it hides itself whenever it is
// shown.
class UIUnit_ActorFollowDisplay : public UIBase {
public:
    void OnEnabled() override { SetActive(false); }

    // Nothing calls these yet.

    // These act on the first readout in the loaded scenes, shown or not.
    static void ActiveByFindScene(bool active);
    static void ApplyParameter(std::string_view param);

    // Toggles the line "hp", "pg", "cooltime", "anim" or "fsm", in any letter case.
    void SetVisibleProperty(std::string_view text);
    void UpdatePos(const Character* target, RectTransform* targetRect, Vec3 offSetPos) const;
    void UpdateText(const Character* target, Text* targetText) const;

    Ref<const Character> MineTarget;
    Ref<const Character> OtherTarget;

    bool m_followTarget = true; // stays over its fighter instead of in its place on the screen
    Vec3 m_offSetPosMine;       // metres from the local fighter's feet, in the world
    Vec3 m_offSetPosOther;      // the same for the opponent
    bool m_showName = true;
    bool m_showHp = false;
    bool m_showPg = false; // the rage points
    bool m_showCooltime = false;
    bool m_showAnimation = false;
    bool m_showFsm = false; // the name of the fighter's state
    Child<SceneObject> m_objMineGroup;
    Child<Text> m_txtMine;
    Child<SceneObject> m_objOtherGroup;
    Child<Text> m_txtOther;
    FIELDS_OF(UIUnit_ActorFollowDisplay, UIBase, m_followTarget, m_offSetPosMine, m_offSetPosOther, m_showName,
              m_showHp, m_showPg, m_showCooltime, m_showAnimation, m_showFsm, m_objMineGroup, (1, m_txtMine),
              m_objOtherGroup, (1, m_txtOther))
};
