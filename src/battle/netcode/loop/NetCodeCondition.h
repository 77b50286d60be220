#pragma once
#include "battle/netcode/loop/NetCodeStrategies.h"

// The base of the condition strategies. By itself it lets no frame run and ends no round. Its tests look at the
// service's two active fighters.
class NetCodeCondition : public NetCodeStrategy<IConditional> {
public:
    using NetCodeStrategy::NetCodeStrategy;

    void CheckRoundEnd(bool) override {}

    bool UpdateAvailable() const override { return false; }

    bool IsExistDeadCharacter() const { return netCode->IsExistDeadCharacter(); }

    bool IsLastFrame() const { return netCode->m_currentFrame >= netCode->maxSyncFrame; }

    bool IsDoubleKO() const;
    bool IsDraw() const;

    // The owner of the fighter with the lower share of its hit points, or nobody.
    std::string GetLoseAccountID() const;

    // Returns 0 for the left side, 1 for the right side and 2 for nobody.
    int32_t GetLoseTeamSide() const;

    NetCodeBase::RoundEndReason GetRoundEndReason() const;

protected:
    // A fighter is down or the time is up, and nobody has noticed yet.
    bool IsRoundEndDue() const { return !netCode->RoundEnd && (IsExistDeadCharacter() || IsLastFrame()); }

    // Ends the round in the current frame.
    void MarkRoundEnd();

    // Hands the round's outcome to the network strategy.
    void SendOutcome();

    void ReportRoundEnd()
    {
        MarkRoundEnd();
        SendOutcome();
    }
};
