#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

class CanvasUnit_SingleMatchFighterInfo;
class MatchUserData;
class UIUnit_TierIcon;

// One of the two players in the lobby of an online match: name, tier, three fighters, and whether the team is final.
class CanvasUnit_SingleMatchUserInfo : public UIBase {
public:
    void Initialize() override;

    // Only the player's own panel has the ready button.
    void SetMyTeam(bool isMyTeam);

    // Null, or a record without a name, empties the panel. Any other keeps the ready mark.
    void SetData(const MatchUserData* data);

    void SetGameReady(bool isReady);

    // Sends UIClick_FreeMatchRoomReady to the scene, with the account id and the wanted state, if the team is complete.
    void OnClickReadyButton();

private:
    void SetEmpty();
    void SetFighterList(const MatchUserData& data);

    std::string m_accountID;
    bool m_isReady = false;
    bool m_isEmptyTeam = true;
    bool m_isMyTeam = false;

    std::vector<Child<CanvasUnit_SingleMatchFighterInfo>> m_unitFighterList =
        Parts<CanvasUnit_SingleMatchFighterInfo>(3);
    Child<UIUnit_TierIcon> m_unitTierIcon;
    Child<Text> m_txtTeam;
    Child<Text> m_txtNickName;
    Child<SceneObject> m_objNicknameEffect;
    Child<CanvasGroup> m_readyMark;
    Child<SceneObject> m_objButtonGroup;
    Child<SceneObject> m_objBtnDim;
    Child<SceneObject> m_btnComplete;
    Child<Button> m_btnReady;
    FIELDS_OF(CanvasUnit_SingleMatchUserInfo, UIBase, m_unitFighterList, m_unitTierIcon, m_txtTeam, m_txtNickName,
              m_objNicknameEffect, m_readyMark, m_objButtonGroup, m_objBtnDim, m_btnComplete, m_btnReady)
    METHODS(CanvasUnit_SingleMatchUserInfo, (OnClickReadyButton, m_btnReady))
};
