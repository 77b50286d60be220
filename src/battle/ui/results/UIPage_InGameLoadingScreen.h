#pragma once
#include "app/ui/UIBase.h"
#include "battle/ui/results/UIUnit_InGameLoadingScreenFighterList.h"

// The page of the loading screen that presents both sides of a duel.
class UIPage_InGameLoadingScreen : public UIBase {
public:
    void Initialize() override;

    // Shows one player on each side, with that player's fighters in their order.
    void SetData(const std::string& title, const MatchUserData& left, const MatchUserData& right, bool isMySideLeft);

    // Shows two teams, each player with one fighter.
    void SetData(const std::string& title, const std::vector<const MatchUserData*>& left,
                 const std::vector<const MatchUserData*>& right, bool isMySideLeft);

    void SetTitle(const std::string& title) { m_txTitle->text = title; }

    void SetTipText();
    void ChangePos(bool isTeamLayout);

    // The local y of the entry group in the team layout.
    float m_changePosY = 0;
    Child<Text> m_txTitle;
    Child<Text> m_txTip;
    Child<SceneObject> m_objInfoGroup;
    Child<Text> m_txtTeamLeft;
    Child<Text> m_txtTeamRight;
    Child<SceneObject> m_objEntryGroup;
    Child<UIUnit_InGameLoadingScreenFighterList> m_unitFighterListLeft;
    Child<UIUnit_InGameLoadingScreenFighterList> m_unitFighterListRight;
    FIELDS_OF(UIPage_InGameLoadingScreen, UIBase, m_changePosY, m_txTitle, m_txTip, m_objInfoGroup, (1, m_txtTeamLeft),
              (1, m_txtTeamRight), m_objEntryGroup, (1, m_unitFighterListLeft), (1, m_unitFighterListRight))
};
