#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "engine/base/Event.h"
#include "engine/scene/Child.h"

class CanvasPage_ProfileBattleHistory;
class CanvasPage_ProfileUserInfo;
class SpineManager;
class UIPage_ProfileSeason;
class UIPage_SelectRepFighter;
struct LobbyFighterBGData;
struct LobbyFighterData;

// A player's profile: four pages behind tabs, beside the player's lobby fighter.
class CanvasView_Profile : public UIBase {
public:
    // Shows nothing of the previous visit.
    void Initialize() override;

    // Shows the tabs, and among them that of the lobby fighter only on the own profile.
    void SetMyProfileInfo(bool isMine);

    // Shows the page and raises `tabChosen`, also when the tab is on already. A tab without a page does nothing.
    void ChangeToggle(ProfileTabInfo tab);

    // Either may be null.
    void UpdateSpine(const LobbyFighterData* fighter, const LobbyFighterBGData* background);

    void OnCreated() override;

    Event<ProfileTabInfo> tabChosen;
    Event<> onOpenNickNamePopup;
    Event<> onAccountIconSelectPopup;
    Event<> onAccountTitleSelectPopup;

    Child<CanvasPage_ProfileUserInfo> m_pageUserInfo;
    Child<CanvasPage_ProfileBattleHistory> m_pageBattleHistory;
    Child<UIPage_ProfileSeason> m_pageSeason;
    Child<UIPage_SelectRepFighter> m_pageSelectRepFighter;

private:
    struct Tab {
        ProfileTabInfo id;
        Toggle* toggle;
        UIBase* page;
    };

    std::array<Tab, 4> Tabs() const;
    void ShowPage(ProfileTabInfo shown);

    void OnClickNickNamePopup() { onOpenNickNamePopup.Raise(); }

    void OnClickAccountIcon() { onAccountIconSelectPopup.Raise(); }

    void OnClickAccountTitle() { onAccountTitleSelectPopup.Raise(); }

    // The panel of the fighter, who grows on narrow screens while the panel stays.
    Child<SceneObject> m_objFighter;
    Child<SpineManager> m_spine;
    Child<ToggleGroup> m_toggleGroup;
    Child<Toggle> m_toggleSummary;
    Child<Toggle> m_toggleRepFighter;
    Child<Toggle> m_toggleBattleHistory;
    Child<Toggle> m_toggleSeason;
    FIELDS_OF(CanvasView_Profile, UIBase, m_pageUserInfo, m_pageBattleHistory, m_pageSeason, m_pageSelectRepFighter,
              m_objFighter, m_spine, m_toggleGroup, m_toggleSummary, m_toggleRepFighter, m_toggleBattleHistory,
              m_toggleSeason)
    METHODS(CanvasView_Profile, OnClickNickNamePopup, OnClickAccountIcon, OnClickAccountTitle)
};
