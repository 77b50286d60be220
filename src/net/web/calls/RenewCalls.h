#pragma once
#include "core/time/DateTime.h"
#include "data/messages/MessageFwd.h"
#include "engine/scene/Routine.h"
#include "net/web/WebCall.h"

#include <optional>

namespace TAV::Vyr::Api::Protocol {
struct RenewResponse;
} // namespace TAV::Vyr::Api::Protocol

// The calls that keep the account's state current: every five minutes in the lobby, and once when the server's day
// turns.
class RenewCalls {
public:
    static constexpr int32_t DEFAULT_DAILY_RESET = 10; // the hour on the server's clock

    // Allows the renewal on a return from the background. It is set from the first entry into the lobby.
    static inline bool EnableRenew = false;

    // Is empty until the session has started.
    static inline std::optional<DateTime> dailyRenewTime;

    // Renews now and then repeatedly. Returns false when that is already scheduled.
    bool StartLobbyRenewInterval();

    void CancelLobbyRenewInterval();
    bool IsInternalLobbyRenew() const;
    void CallLobbyRenew();

    // Asks for the time, the red dots and the money. Sends nothing before the login or during a fight.
    void InternalLobbyRenew();

    // Is true while a lobby renewal is queued or waits for its reply.
    bool IsLobbyRenewPending() const;

    // Asks for points that should have recovered by now, and returns whether a request has left for that. Whoever shows
    // such points may call this in every frame until they have come: one answer holds them all, so no request joins one
    // that is under way, and after an answer without the points the next request waits a few seconds.
    bool RenewPoints();

    // Of all refusals, only a duplicate login and the kick of all players are acted on.
    void SendLobbyRenew();

    // Is silent, and shows no busy indicator.
    WebCall Send_PlayerRenew(Then<const api::RenewResponse&> then);

    // Runs when the application returns from the background.
    void RenewOnResume();

    // Sets the next daily renewal to the first reset after `serverTime`. A random second spreads the clients' requests.
    static void SetDailyRenewTime(DateTime serverTime);

    static void ResetDailyRenewTime();
    static bool ResetTimePassed();

    // Builds the daily renewal without queueing it.
    static std::shared_ptr<NetworkRequest> Get_PlayerDailyRenew();

private:
    RoutineHandle m_lobbyRenewInterval;
    WebCall m_lobbyRenew;

    // The real time from which RenewPoints may ask again, in seconds.
    double m_nextPointsRenewal = 0;
};
