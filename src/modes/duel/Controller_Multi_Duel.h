#pragma once
#include "data/model/match/Multi_DuelModeModel.h"
#include "net/realtime/RealtimeFwd.h"

// Runs one duel.
class Controller_Multi_Duel {
public:
    // The netcode calls this in the round's last frame, which is the last one that both clients share.
    void KeepEndFrame();

    void RoundEnd(std::string_view player1AccountID, std::string_view player2AccountID, c2s::eROUND_END_REASON reason);

    std::shared_ptr<Multi_DuelModeModel> model;
};
