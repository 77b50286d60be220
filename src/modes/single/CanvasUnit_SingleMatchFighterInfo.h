#pragma once
#include "app/ui/UIBase.h"
#include "data/model/match/MatchUserData.h"
#include "engine/scene/Child.h"

// One place in a team: a fighter's picture and name, or an empty frame.
class CanvasUnit_SingleMatchFighterInfo : public UIBase {
public:
    void Initialize() override;

    void SetEmpty() { SetData(nullptr); }

    void SetSlotState(bool isMyTeam, bool showOutline);

    // Null empties the place. `accountId` is that of the fighter's player.
    void SetData(CharacterData::CardPtr character, std::string accountId = {});

    // On the player's side, shows the outline that asks for a choice, or else that of a choice made.
    void ShowOutlineTween(bool isAsking);

    // Sends UIClick_ReleaseTeamCharacter to the scene, with the card and the account id.
    void OnClickSlot();

private:
    void ActiveObject(bool empty);

    CharacterData::CardPtr m_character;
    std::string m_accountId;
    bool m_isMyTeam = false;

    Child<SceneObject> m_objFighterInfo;
    Child<SceneObject> m_objEmpty;
    Child<RawImage> m_rawThumbnail;
    Child<Text> m_txtFighterName;
    Child<SceneObject> m_objOtherUserBG;
    Child<SceneObject> m_objOutline;
    Child<SceneObject> m_objOutlineSelect;
    FIELDS_OF(CanvasUnit_SingleMatchFighterInfo, UIBase, m_objFighterInfo, m_objEmpty, m_rawThumbnail, m_txtFighterName,
              m_objOtherUserBG, m_objOutline, m_objOutlineSelect)
    METHODS(CanvasUnit_SingleMatchFighterInfo, OnClickSlot)
};

// Hides a part by its scale, so that its tween keeps running.
void ShowByScale(SceneObject* part, bool show);
