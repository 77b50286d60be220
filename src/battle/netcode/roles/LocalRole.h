#pragma once
// What the roles without a server have in common: they settle the end of a round themselves.
#include "battle/netcode/loop/NetCodeCondition.h"
#include "battle/netcode/loop/NetCodeTCP.h"

// Ends a round without waiting for anybody.
class NetCodeCondition_Local : public NetCodeCondition {
public:
    using NetCodeCondition::NetCodeCondition;

protected:
    // Freezes the fighters, reports the end and stops the play.
    void SettleRoundEnd();
};

// Reports the end of a round straight to the duel scene, always as a knock-out. It sends and receives nothing.
class NetCodeTCP_Local : public NetCodeTCP {
public:
    using NetCodeTCP::NetCodeTCP;

    void SendRoundEnd(std::string_view accountID, int32_t loseTeamSide, bool isDraw, NetCodeBase::RoundEndReason reason,
                      int32_t endFrame) override;

protected:
    // Runs just before the duel scene hears of the round's end.
    virtual void PrepareRoundEnd(Scene_Multi_Duel&) {}
};
