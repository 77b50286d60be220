#include "lobby/profile/Controller_Profile.h"

#include "core/ids/lobby.h"
#include "core/ids/tables.h"
#include "data/messages/PlayerMessages.h"
#include "data/tables/battle/ModeTable.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/scene/SceneObject.h"
#include "lobby/account/UserNicknameController.h"
#include "lobby/history/CanvasPage_ProfileBattleHistory.h"
#include "lobby/profile/AccountTitleManager.h"
#include "lobby/profile/CanvasPage_ProfileUserInfo.h"
#include "lobby/profile/CanvasView_Profile.h"
#include "lobby/profile/RepFighterEditor.h"
#include "lobby/profile/UIPopup_AccountIconSelect.h"
#include "net/NetworkManager.h"
#include "net/web/calls/PlayerCalls.h"
#include "net/web/calls/RecordCalls.h"

// The reply's seasons, newest first, fill the slots from the back. A third one takes the place of the best.
static CanvasPage_ProfileUserInfo::SeasonSlots SeasonSlotsOf(const api::AccountDetailResponse& reply)
{
    CanvasPage_ProfileUserInfo::SeasonSlots slots{reply.BestSeasonInfo};
    for (size_t entry = 0; entry < std::min(slots.size(), reply.SeasonInfoList.size()); ++entry)
        slots[slots.size() - 1 - entry] = reply.SeasonInfoList[entry];
    return slots;
}

bool Controller_Profile::Enter(const SceneParam* argument)
{
    if (const auto* param = dynamic_cast<const SceneLobby_Profile::ProfileParam*>(argument))
        m_param = *param;
    return true;
}

void Controller_Profile::OpenUI()
{
    m_view = OpenView<CanvasView_Profile>();
    if (!m_view)
        return;
    m_view->tabChosen.Add(this, [this](ProfileTabInfo tab) { OnTabChosen(tab); });
    m_view->onOpenNickNamePopup.Add(this, [this] { OpenNickNamePopup(); });
    m_view->onAccountIconSelectPopup.Add(this, [this] { OpenAccountIconSelectPopup(); });
    m_view->onAccountTitleSelectPopup.Add(this, [this] { OpenAccountTitleSelectPopup(); });

    CanvasPage_ProfileBattleHistory& history = *m_view->m_pageBattleHistory;
    history.onChangeBattleHistoryMode.Add(this, [this](int32_t modeIndex) { ChangeHistoryMode(modeIndex); });
    history.onChangeBattleHistorySeason.Add(this, [this](int32_t season) { ChangeHistorySeason(season); });
    history.onChangeBattleHistoryPage.Add(this, [this] { ChangeHistoryPage(); });

    m_editor = object->Add<RepFighterEditor>();
    m_editor->Bind(m_view);
    SendPlayerDetail();
}

// --- The summary ---

void Controller_Profile::SendPlayerDetail()
{
    NetworkManager::WEB<PlayerCalls>()->Send_PlayerDetail(
        m_param.Usn, {this, [this](const api::AccountDetailResponse& reply) { ShowProfile(reply); }});
}

void Controller_Profile::ShowProfile(const api::AccountDetailResponse& reply)
{
    m_profile.emplace(reply);
    CurrentSeason = reply.SeasonInfoList.empty() ? 0 : reply.SeasonInfoList.front().season;
    ShowUserData();
    m_view->SetMyProfileInfo(m_param.IsMyProfile());
    m_view->m_pageBattleHistory->InitDropDownList(CurrentSeason);
    m_view->m_pageUserInfo->SetSeasonInfo(SeasonSlotsOf(reply));

    // A season can be chosen even when the first page of the history is refused.
    const ModeProto* mode = TableData::ModeTable::UseFirstMode();
    if (mode && m_shownHistory.modeIndex == 0)
        m_shownHistory = {.modeIndex = mode->modeIndex, .season = CurrentSeason};

    if (std::exchange(m_param.OpenRepFighter, false) && m_param.IsMyProfile())
        return m_view->ChangeToggle(ProfileTabInfo::RepFighter);

    // A later reply follows a change of the icon, which is made on the summary.
    const ProfileTabInfo tab = std::exchange(m_param.Tab, ProfileTabInfo::Summary);
    if (tab != ProfileTabInfo::Summary)
        m_view->ChangeToggle(tab);
    if (m_param.OpenNickName)
        OpenNickNamePopup();
    if (std::exchange(m_param.OpenIcon, false))
        OpenAccountIconSelectPopup();
}

void Controller_Profile::ShowUserData()
{
    m_view->ChangeToggle(ProfileTabInfo::Summary);
    m_view->m_pageUserInfo->SetUserData(m_param.IsMyProfile(), *m_profile);
}

void Controller_Profile::ShowAppliedFighter()
{
    if (m_param.IsMyProfile())
        m_view->UpdateSpine(LobbyFighterManager::ApplyLobbyFighterData.get(),
                            LobbyFighterManager::ApplyLobbyFighterBGData.get());
    else if (m_profile)
        m_view->UpdateSpine(m_profile->lobbyData.get(), m_profile->lobbyBgData.get());
}

void Controller_Profile::OnTabChosen(ProfileTabInfo tab)
{
    switch (tab) {
    case ProfileTabInfo::RepFighter: return m_editor->OpenRepFighterList();
    case ProfileTabInfo::BattleHistory: return ChangeHistoryTab();
    case ProfileTabInfo::Season: return ChangeSeasonTab();
    default: return ShowAppliedFighter();
    }
}

void Controller_Profile::OpenNickNamePopup()
{
    if (m_param.IsMyProfile())
        UserNicknameController::Instance()->OpenNicknameChange({this, [this] { ShowUserData(); }});
}

void Controller_Profile::OpenAccountIconSelectPopup()
{
    if (m_param.IsMyProfile())
        UIPopup_AccountIconSelect::Open({this, [this] { SendPlayerDetail(); }});
}

void Controller_Profile::OpenAccountTitleSelectPopup()
{
    if (m_param.IsMyProfile())
        AccountTitleManager::Instance()->Open({this, [this] { ShowUserData(); }});
}

// --- Seasons and battles ---

void Controller_Profile::ChangeSeasonTab()
{
    m_view->m_pageSeason->SetSeasonList({});
    const auto show = [this](std::vector<seasonInfo> seasons) {
        m_view->m_pageSeason->SetSeasonList(std::move(seasons));
    };
    NetworkManager::WEB<RecordCalls>()->SendSeasonBattleHistoryInfo(m_param.Usn, CurrentSeason, {this, show});
}

void Controller_Profile::ChangeHistoryTab()
{
    if (const ModeProto* mode = TableData::ModeTable::UseFirstMode())
        ChangeHistoryMode(mode->modeIndex);
}

void Controller_Profile::ChangeHistoryMode(int32_t modeIndex)
{
    SendHistory({.modeIndex = modeIndex, .season = CurrentSeason});
}

void Controller_Profile::ChangeHistorySeason(int32_t season)
{
    SendHistory({.modeIndex = m_shownHistory.modeIndex, .season = season});
}

void Controller_Profile::ChangeHistoryPage()
{
    if (!HistoryLastPage && !m_historyCall.IsPending())
        SendHistory({m_shownHistory.modeIndex, m_shownHistory.season, m_shownHistory.page + 1});
}

// Only the filter changes before the reply has come, so a page that failed is asked for again.
void Controller_Profile::SendHistory(HistoryQuery query)
{
    using Battles = std::vector<GameData::BattleHistoryData>;
    const ModeProto* mode = TableData::ModeTable::Find(query.modeIndex);
    if (!mode || (mode->modeType != ModeType::Multi_SingleMatch && mode->modeType != ModeType::Multi_TeamMatch))
        return ShowHistoryFilter(m_shownHistory);

    const Then<Battles> add{this, [this, query](Battles battles) { AddHistory(query, std::move(battles)); }};
    RecordCalls& web = *NetworkManager::WEB<RecordCalls>();
    if (mode->modeType == ModeType::Multi_SingleMatch)
        m_historyCall = web.SendSingleBattleHistoryInfo(query.season, query.page, query.modeIndex, m_param.Usn, add);
    else
        m_historyCall = web.SendTeamBattleHistoryInfo(query.season, query.page, query.modeIndex, m_param.Usn, add);
    m_historyCall.OnRefused({this, [this](int32_t) { ShowHistoryFilter(m_shownHistory); }});
    ShowHistoryFilter(query);
    if (query.page == 1)
        m_view->m_pageBattleHistory->AwaitBattleHistory(m_historyCall);
}

void Controller_Profile::AddHistory(HistoryQuery query, std::vector<GameData::BattleHistoryData> battles)
{
    m_shownHistory = query;
    if (query.page == 1)
        m_history.clear();
    std::ranges::move(battles, std::back_inserter(m_history));
    HistoryLastPage = std::ssize(m_history) < int64_t{query.page} * TableData::ConfigTable::GetBattleHistoryCount();
    m_view->m_pageBattleHistory->SetBattleHistory(m_history, HistoryLastPage, query.page);
    ShowHistoryFilter(m_shownHistory);
}

void Controller_Profile::ShowHistoryFilter(const HistoryQuery& query)
{
    CanvasPage_ProfileBattleHistory& page = *m_view->m_pageBattleHistory;
    page.SelectMode(query.modeIndex);
    page.SelectSeason(query.season);
    page.HideDorpDownList();
}
