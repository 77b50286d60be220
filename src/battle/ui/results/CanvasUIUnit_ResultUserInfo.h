#pragma once
#include "app/ui/UIBase.h"
#include "app/widgets/TierIcons.h"
#include "engine/ui/Text.h"

// The player or team of one side in the result of a match.
class CanvasUIUnit_ResultUserInfo : public UIBase {
public:
    void SetData(const std::string& nickname, bool isWin, AccountTierGrade tierGrade);

    Child<Text> m_txtNickName;
    Child<UIUnit_TierIcon> m_unitTierIcon;
    Child<SceneObject> m_objWinEffect;
    FIELDS_OF(CanvasUIUnit_ResultUserInfo, UIBase, m_txtNickName, m_unitTierIcon, m_objWinEffect)
};
