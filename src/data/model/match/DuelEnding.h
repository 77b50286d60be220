#pragma once
#include "core/ids.h"
#include "core/ids/account.h"
#include "core/math/Fixed64.h"

#include <optional>

// The one account of how each round and the whole match have ended, and for whom. Whatever shows or records an end
// reads it here and works nothing out for itself.
//
// Results are those of the local side: Win, Lose, or Draw when nobody has won. In a replay the local side is the left.
class DuelEnding {
public:
    enum class Cause {
        KnockOut,
        TimeUp,

        // Somebody has left the match while the round was running. Who has won the match has won that round too.
        PlayerLeft,
    };

    // --- What happens ---

    void StartRound(bool isExtraRound);

    // Ends the running round. Health is the share of hit points that a fighter has left. `isLastRound` says that the
    // match is decided.
    void EndRound(Fixed64 myHealth, Fixed64 otherHealth, bool isTimeUp, bool isLastRound);

    // The match is over because somebody has left, whether or not a round is running.
    void EndByLeaving() { m_hasPlayerLeft = true; }

    // Takes the verdict on the match: the server's, the one in the history of a replay, or a forced loss.
    void Decide(eGameResult matchResult) { m_verdict = matchResult; }

    // --- How it has ended ---

    bool IsRoundRunning() const { return m_isRoundRunning; }

    // The number of rounds that have begun.
    int32_t RoundCount() const { return m_roundCount; }

    // The last round that has begun is an extra round. One that is only announced doesn't count yet.
    bool IsExtraRound() const { return m_isExtraRound; }

    // How the last round has ended. Is empty before the first round's end.
    std::optional<Cause> RoundCause() const { return m_roundCause; }

    eGameResult RoundResult() const;

    // The winner has knocked the other fighter out, and has lost no hit point.
    bool IsPerfect() const { return m_isPerfect; }

    // The result of a match that is decided. Until the verdict is known, it follows from the last end.
    eGameResult MatchResult() const;

    // The last knock-out has decided the match, so whoever has seen that knock-out knows the match's winner.
    bool IsDecidedByKnockOut() const;

private:
    bool m_isRoundRunning = false;
    int32_t m_roundCount = 0;
    bool m_isExtraRound = false;
    std::optional<Cause> m_roundCause;
    eGameResult m_resultByHealth = eGameResult::Draw;
    bool m_isPerfect = false;
    bool m_hasPlayerLeft = false;
    std::optional<eGameResult> m_verdict;
};
