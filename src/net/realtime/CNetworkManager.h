#pragma once
#include "core/patterns/ComponentSingleton.h"

class NetCommandInputSync;

namespace TAV::C2S::Protocol {
enum eROUND_END_REASON : int;
}

// Builds and sends the requests of the real-time connections.
class CNetworkManager : public ComponentSingleton<CNetworkManager> {
public:
    bool IsConnectingGameServer() const;

    void SendInputKey(const NetCommandInputSync& command, bool isUdp);

    // `loseAccountID` is empty for a draw.
    void SendRoundEnd(std::string_view loseAccountID, int32_t loseTeamSide, bool isDraw,
                      TAV::C2S::Protocol::eROUND_END_REASON reason, int32_t endFrame);
};
