#include "data/model/match/DuelEnding.h"

void DuelEnding::StartRound(bool isExtraRound)
{
    m_isRoundRunning = true;
    m_isExtraRound = isExtraRound;
    ++m_roundCount;
}

void DuelEnding::EndRound(Fixed64 myHealth, Fixed64 otherHealth, bool isTimeUp, bool isLastRound)
{
    // The share of a single hit point is so small that only exact comparisons tell it from none.
    const bool isKnockOut = myHealth.Equals(0) || otherHealth.Equals(0);
    m_isRoundRunning = false;
    if (isKnockOut)
        m_roundCause = Cause::KnockOut;
    else if (isTimeUp)
        m_roundCause = Cause::TimeUp;
    else
        // A round that another follows had a last blow, although this client has missed it.
        m_roundCause = isLastRound ? Cause::PlayerLeft : Cause::KnockOut;

    m_hasPlayerLeft |= m_roundCause == Cause::PlayerLeft;
    m_isPerfect = m_roundCause == Cause::KnockOut && std::max(myHealth, otherHealth) >= 1;
    if (isKnockOut ? myHealth.Equals(otherHealth) : myHealth == otherHealth)
        m_resultByHealth = eGameResult::Draw;
    else
        m_resultByHealth = myHealth.CompareTo(otherHealth) > 0 ? eGameResult::Win : eGameResult::Lose;
}

eGameResult DuelEnding::RoundResult() const
{
    return m_roundCause == Cause::PlayerLeft ? MatchResult() : m_resultByHealth;
}

eGameResult DuelEnding::MatchResult() const
{
    if (m_verdict)
        return *m_verdict;

    // Whoever has left isn't told how the match ends.
    return m_hasPlayerLeft ? eGameResult::Win : m_resultByHealth;
}

bool DuelEnding::IsDecidedByKnockOut() const
{
    return m_roundCause == Cause::KnockOut && !m_hasPlayerLeft && MatchResult() == m_resultByHealth;
}
