#pragma once
#include "net/realtime/handlers/MultiPlayPacketHandler.h"

// The content handler of the game server during a duel.
class DuelPacketHandler : public MultiPlayPacketHandler {
public:
    void HandlePacket(const c2s::Response& response) override;

    // Shows that the fight waits. The next input and the round's end take the notice away.
    static void AwaitDelayedInput();

    // Decrypts and unpacks the answer to BATTLE_RESULT_REQUEST. Returns nothing, and sets `error`, when it holds no
    // readable result. Nothing calls this yet.
    static std::optional<std::string> ParseChampionShipBattleEndResult(
        const c2s::Response::SA_Battle_Result_Request* reply, std::string& error);

    Callback<c2s::Response::SN_Matched_ChampionShip> Game_ChampionshipMatched;
    Callback<> callBack_PlayStart;
    Callback<c2s::Response::SA_Battle_End> callBack_BattleEnd;
    Callback<> callBack_RoomPlayStart;
    Callback<c2s::Response::SN_Player_State> callBack_Battle1VS1State;
    Callback<c2s::Response::SN_Character_Load_Complete> callBack_CharacterLoadingComplete;
    Callback<c2s::Response::SN_Character_Change_Sequence_List> callBack_CharacterSequence;
    Callback<c2s::Response::SA_Round_Start> callBack_RoundStart;
    Callback<c2s::Response::SN_Round_End> callBack_RoundEnd;
    Callback<c2s::Response::SN_Background_Change_Pvp_User> callBack_Background_Change_User;
    Callback<c2s::Response::SN_Choise_Character_Sequence_Time_Ctr> callBack_MatchTimer;
    Callback<c2s::Response::MatchAcceptNextRoundNotify> callBack_AcceptNextRound;
};
