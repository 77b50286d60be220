#include "lobby/home/LobbyPopupManager.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/time/DateTimeExts.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "data/tables/events/GameEntryDisplayPopupTable.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/RecommendControllerItemRepairController.h"
#include "economy/seasons/SeasonManager.h"
#include "engine/system/Input.h"
#include "lobby/events/EventPageController.h"
#include "lobby/events/EventPageManager.h"
#include "modes/matching/MatchingController.h"
#include "net/NetworkManager.h"
#include "net/web/WebPipeline.h"
#include "sdk/views/ExternalViews.h"

// Makes the callback of a web view that runs `next` once the view has closed or failed.
static Ombrine::ExternalViews::Callback WhenWebViewEnds(void (*next)())
{
    return [next](VelquorS::WebView::UIViewState state, auto&&...) {
        if (state == VelquorS::WebView::UIViewState::CLOSED || state == VelquorS::WebView::UIViewState::FAILED)
            next();
    };
}

bool LobbyPopupManager::CheckFirstLogin()
{
    return LocalPrefsManager::GetLoginDayOfYear() != DateTimeExts::ServerTimeNow().DayOfYear();
}

void LobbyPopupManager::SetLobbyPopup()
{
    if (m_openPopupList.empty()) {
        for (const auto* row : TableData::GameEntryDisplayPopupTable::ListByOrder(CheckFirstLogin()))
            m_openPopupList.push_back(row->popupType);
        LocalPrefsManager::SaveLoginDayOfYear();
    }
    onLobbyPopup();
}

bool LobbyPopupManager::IsPlayerFree()
{
    // On the way back the lobby's view is shown already, but everything closes once more. The way to some screens takes
    // several requests, and between two of them the screen isn't covered for a moment.
    const UIManager& ui = *UIManager::Instance;
    return SceneManager::IsCurrentScene(SceneType::Lobby) && !SceneManager::IsEnteringScene() &&
           ui.IsCurrentUI(eUIType::V_Lobby_canvas) && !ui.IsShowQuickMenu() && !ui.IsLoadingElement() &&
           !MatchingController::Matching() && NetworkManager::WEB<WebPipeline>()->IsIdle() && Input::Touches().empty();
}

void LobbyPopupManager::Update()
{
    if (!m_isNextDue)
        return;
    if (!SceneManager::IsCurrentScene(SceneType::Lobby))
        m_isNextDue = false;
    else if (IsPlayerFree())
        OpenNext();
}

void LobbyPopupManager::OpenNext()
{
    m_isNextDue = false;
    while (!m_openPopupList.empty()) {
        const GameEntryPopupType type = m_openPopupList.front();
        m_openPopupList.pop_front();
        if (OpenLobbyPopup(type))
            return;
    }
}

bool LobbyPopupManager::OpenLobbyPopup(GameEntryPopupType type)
{
    switch (type) {
    case GameEntryPopupType::Notice: return OpenNotice();
    case GameEntryPopupType::SeasonEnd: return OpenSeasonEndPopup();
    case GameEntryPopupType::EventPopup: return OpenEventPagePopup();
    case GameEntryPopupType::MysteryBoxNoti: return OpenMysteryBoxNotiPopup();
    case GameEntryPopupType::RepairController: return RecommendControllerItemRepairController::TryOpen();
    default:
        // The rest of the queue waits until a view or popup closes.
        return true;
    }
}

// Web views are not on the UI stack, so their own callbacks carry the queue on.
bool LobbyPopupManager::OpenNotice()
{
    using Ombrine::ExternalViews;
    if (std::exchange(isNotice, true))
        return false;
    ExternalViews::VQSNoticeView(ExternalViews::NoticeLocationId::INGAME, WhenWebViewEnds([] {
                                     ExternalViews::VQSPromotionView(
                                         1, WhenWebViewEnds([] { Instance()->onLobbyPopup(); }));
                                 }));
    return true;
}

bool LobbyPopupManager::OpenSeasonEndPopup()
{
    const bool hasChanged = SeasonManager::IsChangeSeason();
    SeasonManager::OpenSeasonOver();
    SeasonManager::SetChangeSeasonFlag(false);
    return hasChanged;
}

bool LobbyPopupManager::OpenEventPagePopup()
{
    if (!EventPageManager::Instance()->IsOpenEventPage())
        return false;
    EventPageController::Open(onEventPage, EventPageType::Attendance, 0);
    return true;
}

// Comes once for each box that takes the last place, and not after every visit to another screen.
bool LobbyPopupManager::OpenMysteryBoxNotiPopup()
{
    const auto boxes = ControllerItemManager::Instance();
    if (!boxes->IsOepnMysterBoxNoti()) {
        m_noticedBox = 0;
        return false;
    }
    const int32_t newest = boxes->MysteryBoxDatas().back()->No;
    if (std::exchange(m_noticedBox, newest) == newest)
        return false;
    boxes->OpenMysterBoxNoti();
    return true;
}
