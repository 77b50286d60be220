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

    // Tells whether the player has yet to be greeted on the server's current day.
    static bool CheckFirstLogin();

    // Fills the queue, unless popups of an earlier visit are still waiting, and lets the first come.
    void SetLobbyPopup();

    // Lets the next popup come that has something to say. It waits until IsPlayerFree, and for the lobby's next visit
    // if the player leaves before.
    void onLobbyPopup() { m_isNextDue = true; }

    // Runs at the end of each frame.
    void Update();

    // Whether the player sees nothing but the lobby, and hasn't asked for anything else.
    static bool IsPlayerFree();

    // Tells whether all popups of this visit have had their turn. Nothing calls this yet.
    bool HasGreeted() const { return m_openPopupList.empty() && !m_isNextDue; }

private:
    void OpenNext();

    // These return false when there is nothing to show, so that the queue goes on.
    bool OpenLobbyPopup(GameEntryPopupType type);
    bool OpenNotice();
    static bool OpenSeasonEndPopup();
    bool OpenEventPagePopup();
    bool OpenMysteryBoxNotiPopup();

    std::deque<GameEntryPopupType> m_openPopupList;
    bool m_isNextDue = false;

    // The publisher's notices have been shown.
    bool isNotice = false;

    // The newest mystery box when the player was last told that all places are taken.
    int32_t m_noticedBox = 0;

    Then<> onEventPage;
};
