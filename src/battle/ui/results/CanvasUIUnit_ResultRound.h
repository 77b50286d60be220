#pragma once
#include "app/ui/UIBase.h"
#include "app/widgets/FighterData.h"
#include "app/widgets/TierIcons.h"
#include "core/ids/account.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Text.h"

class CanvasUnit_SingleMatchFighter;

// How one round went for one side. Only a team match names the fighter's player.
struct ResultFighterData {
    FighterData Fighter;
    eGameResult RoundResult = eGameResult::None;
    std::string UserNickname;
    AccountTierGrade TierGrade = AccountTierGrade::None;
};

struct RoundResultData {
    ResultFighterData LeftData;
    ResultFighterData RightData;
    int32_t Round = 0;
    bool IsExtra = false;
};

// One side of a round's row.
class CanvasUIUnit_ResultFighter : public UIBase {
public:
    void SetData(const ResultFighterData& data);

    Ref<CanvasUnit_SingleMatchFighter> m_unitFighter;
    Child<SceneObject> m_objWinGroup;
    Child<SceneObject> m_objLoseGroup;
    Child<SceneObject> m_objDrawGroup;
    Child<Text> m_txtResult;
    Child<SceneObject> m_objUserInfo;
    Child<Text> m_txtNickName;
    Child<UIUnit_TierIcon> m_unitTierIcon;
    FIELDS_OF(CanvasUIUnit_ResultFighter, UIBase, m_unitFighter, m_objWinGroup, m_objLoseGroup, m_objDrawGroup,
              m_txtResult, m_objUserInfo, (1, m_txtNickName), (1, m_unitTierIcon))
};

// The row of one round in the result of a match.
class CanvasUIUnit_ResultRound : public GridCell {
public:
    void UpdateContent(const RoundResultData& data);

    Child<CanvasUIUnit_ResultFighter> m_leftResult;
    Child<Text> m_txtRound;
    Child<CanvasUIUnit_ResultFighter> m_rightResult;
    FIELDS_OF(CanvasUIUnit_ResultRound, GridCell, m_leftResult, m_txtRound, m_rightResult)
};
