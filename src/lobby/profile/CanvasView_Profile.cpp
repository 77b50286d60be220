#include "lobby/profile/CanvasView_Profile.h"

#include "app/widgets/SpineManager.h"
#include "core/ids/lobby.h"
#include "data/model/cosmetics/LobbyCosmetics.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "lobby/history/CanvasPage_ProfileBattleHistory.h"
#include "lobby/profile/CanvasPage_ProfileUserInfo.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "lobby/profile/UIPage_SelectRepFighter.h"

REGISTER(CanvasView_Profile, "V_Profile_canvas");

std::array<CanvasView_Profile::Tab, 4> CanvasView_Profile::Tabs() const
{
    return {{
        {ProfileTabInfo::Summary, m_toggleSummary, m_pageUserInfo.Get()},
        {ProfileTabInfo::RepFighter, m_toggleRepFighter, m_pageSelectRepFighter.Get()},
        {ProfileTabInfo::BattleHistory, m_toggleBattleHistory, m_pageBattleHistory.Get()},
        {ProfileTabInfo::Season, m_toggleSeason, m_pageSeason.Get()},
    }};
}

void CanvasView_Profile::OnCreated()
{
    UIBase::OnCreated();
    for (const Tab& tab : Tabs()) {
        tab.toggle->changed.Add(this, [this, id = tab.id](bool isOn) {
            if (isOn)
                ShowPage(id);
        });
    }
}

void CanvasView_Profile::Initialize()
{
    UIBase::Initialize();
    for (const Tab& tab : Tabs())
        tab.page->SetActive(false);
    m_toggleGroup->object->SetActive(false);
    m_objFighter->SetActive(false);
}

void CanvasView_Profile::SetMyProfileInfo(bool isMine)
{
    m_toggleGroup->object->SetActive(true);
    m_toggleRepFighter->object->SetActive(isMine);
}

void CanvasView_Profile::ChangeToggle(ProfileTabInfo id)
{
    for (const Tab& tab : Tabs()) {
        if (tab.id != id)
            continue;
        tab.toggle->SetQuietly(true);
        ShowPage(id);
    }
}

void CanvasView_Profile::ShowPage(ProfileTabInfo shown)
{
    for (const Tab& tab : Tabs())
        tab.page->SetActive(tab.id == shown);

    // The two lists need the fighter's room.
    m_objFighter->SetActive(shown == ProfileTabInfo::Summary || shown == ProfileTabInfo::RepFighter);
    tabChosen.Raise(shown);
}

void CanvasView_Profile::UpdateSpine(const LobbyFighterData* fighter, const LobbyFighterBGData* background)
{
    LobbyFighterManager::Show(*m_spine, fighter, background);
}
