#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"
#include "core/patterns/Singleton.h"

#include <deque>

// Shows the popups that greet the player in the lobby, one after another.
class LobbyPopupManager : public Singleton<LobbyPopupManager> {
public:
    // The event page gets this callback when the queue opens it.
    void SetCallback(Then<> refresh) { onEventPage = std::move(refresh); }

    // Tells whether the lobby hasn't been entered yet on the server's current day.
    static bool CheckFirstLogin();

    // Fills the queue, unless popups of an earlier visit are still waiting, and shows the first.
    void SetLobbyPopup();

    // Shows the next popup that has something to say, if the lobby is the current scene.
    void onLobbyPopup();

private:
    // These return false when there is nothing to show, so that the queue goes on.
    bool OpenLobbyPopup(GameEntryPopupType type);
    bool OpenNotice();
    static bool OpenSeasonEndPopup();
    bool OpenEventPagePopup();
    bool OpenMysteryBoxNotiPopup();

    std::deque<GameEntryPopupType> m_openPopupList;

    // The publisher's notices have been shown.
    bool isNotice = false;

    // The newest mystery box when the player was last told that all places are taken.
    int32_t m_noticedBox = 0;

    Then<> onEventPage;
};
