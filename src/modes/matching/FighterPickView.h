#pragma once
#include "app/ui/UIBase.h"
#include "app/widgets/CanvasUnit_MatchTimer.h"
#include "data/model/match/MatchUserData.h"
#include "engine/scene/Child.h"
#include "lobby/fighters/UIUnit_Fatigue.h"
#include "modes/single/CanvasPage_SingleMatchFighterList.h"

// What the views of both match lobbies share: the player's fighters, the fatigue budget and the countdown.
class FighterPickView : public UIBase {
public:
    // The body and the countdown start hidden, and the grid compact.
    void Initialize() override;

    void EnableBody(bool show) { m_objBody->SetActive(show); }

    // Marks these fighters in the grid. Slots may be null.
    void UpdateSelectData(const CharacterData::CardList& characters);

    // `budget` is what the picks have left of the account's `current` points, and `cost` what the mode asks of each
    // fighter.
    void SetAccountFatigue(int32_t budget, int32_t cost, int32_t current, int32_t max);

    // Expands the grid, or makes it compact again.
    void OnClickFighterList();

protected:
    void ChangeFighterListBg();

    bool m_isMoreList = false;

    Child<SceneObject> m_objBody;
    Child<CanvasPage_SingleMatchFighterList> m_pageFighterList;
    Child<CanvasUnit_MatchTimer> m_unitMatchTimer;
    Child<UIUnit_Fatigue> m_unitAccountFatigue;
    Child<SceneObject> m_objAccountFatigueLock;
    FIELDS_OF(FighterPickView, UIBase, m_objBody, m_pageFighterList, m_unitMatchTimer, m_unitAccountFatigue,
              m_objAccountFatigueLock)
    METHODS(FighterPickView, OnClickFighterList)
};

// Returns the caption of the player's own side, or of the other one.
std::string TeamCaption(bool isMyTeam);
