#include "net/realtime/handlers/DuelPacketHandler.h"

#include "app/popups/UIPopup_TimeNotice.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/netcode/commands/NetCommandInputSync.h"
#include "battle/netcode/commands/NetCommandResultSync.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "core/ids/battle.h"
#include "core/io/SecureKey.h"
#include "core/text/StringFormatter.h"
#include "net/realtime/CNetworkManager.h"
#include "net/web/WebBody.h"
#include "sdk/session/Session.h"

void DuelPacketHandler::AwaitDelayedInput()
{
    if (UIView_DuelInterface* hud = InGameManager::Instance()->DuelInterface())
        hud->ShowMessage(FormatTag("System.Corvane.Matching.PopUp.WaitReconnect.Desc.Name"),
                         std::numeric_limits<float>::max(), ids::Priority::Low);
    NetCodeManager::GetService()->delayInput = true;
}

static void AnnounceReferee(const c2s::Response::MatchRefereeInviteNotify& notice)
{
    UIPopup_TimeNotice::Open(notice.is_ai_invite()
                                 ? FormatTag("System.Corvane.Referee.Wait2.Desc.Name")
                                 : FormatTag("System.Corvane.Referee.Wait.Desc.Name", notice.verify_time()),
                             10);
}

void DuelPacketHandler::HandlePacket(const c2s::Response& response)
{
    const std::weak_ptr<void> life = Life();
    MultiPlayPacketHandler::HandlePacket(response);
    if (life.expired())
        return;
    switch (response.type()) {
    case c2s::PING_DELAY_NOTIFY: return AwaitDelayedInput();
    case c2s::MATCHED_CHAMPIONSHIP:
        return Pass(Game_ChampionshipMatched, response.has_sn_matched_championship(),
                    response.sn_matched_championship());
    case c2s::BATTLE_START: Pass(callBack_PlayStart); return CNetworkManager::Instance()->SendKeepAliveTimeReduce();
    case c2s::BATTLE_END: return Pass(callBack_BattleEnd, response.has_sa_battle_end(), response.sa_battle_end());
    case c2s::PLAY_START_BTN: return Pass(callBack_RoomPlayStart);
    case c2s::PLAYER_STATE:
        return Pass(callBack_Battle1VS1State, response.has_sn_player_state(), response.sn_player_state());
    case c2s::CHARACTER_LOAD_COMPLETE:
        return Pass(callBack_CharacterLoadingComplete, response.has_sn_character_load_complete(),
                    response.sn_character_load_complete());
    case c2s::CHARACTER_CHANGE_SEQUENCE_LIST:
        return Pass(callBack_CharacterSequence, response.has_sn_character_change_sequence_list(),
                    response.sn_character_change_sequence_list());
    case c2s::ROUND_START: return Pass(callBack_RoundStart, response.has_sa_round_start(), response.sa_round_start());
    case c2s::ROUND_END: return Pass(callBack_RoundEnd, response.has_sn_round_end(), response.sn_round_end());
    case c2s::INPUT_KEY_SYNC:
        return NetCommandInputSync::Receive(response.sn_input_key_sync().byte_arr_message().byte_arr_message());
    case c2s::BACKGROUND_CHANGE_PVP_USER:
        return Pass(callBack_Background_Change_User, response.has_sn_background_change_pvp_user(),
                    response.sn_background_change_pvp_user());
    case c2s::CHOISE_CHARACTER_SEQUENCE_TIME_CTR:
        return Pass(callBack_MatchTimer, response.has_sn_choise_character_sequence_time_ctr(),
                    response.sn_choise_character_sequence_time_ctr());
    case c2s::MAKE_SURE_WINNER:
        if (response.has_match_referee_invite_notify())
            AnnounceReferee(response.match_referee_invite_notify());
        return;
    case c2s::REFEREE_ROUNDEND:
        return NetCommandResultSync::SyncRoundEndResult(response.sa_referee_roundend().user_check_data_list());
    case c2s::ACCEPT_NEXT_ROUND:
        return Pass(callBack_AcceptNextRound, response.has_match_accept_next_round_notify(),
                    response.match_accept_next_round_notify());
    default: return;
    }
}

// --- Nothing calls these yet ---

std::optional<std::string> DuelPacketHandler::ParseChampionShipBattleEndResult(
    const c2s::Response::SA_Battle_Result_Request* reply, std::string& error)
{
    if (!reply)
        error = "Response is null";
    else if (reply->result_type() == c2s::NOTHING_BATTLE_RESULT)
        error = "NothingBattleResult Received";
    else if (!reply->has_battle_result_data())
        error = "Result Data is null";
    else
        error.clear();
    if (!error.empty())
        return std::nullopt;

    std::optional<std::string> result = reply->battle_result_data().byte_arr_message().byte_arr_message();
    if (reply->isencrypted()) {
        const auto cipher = VelquorS::Session::Instance()->GetCipherData(VelquorS::CipherType::AES_128_CBC);
        result = SecureKey::Decrypt(*result, cipher ? &*cipher : nullptr);
    }
    if (result && reply->iscompressed())
        result = WebBody::DeCompressBytes(*result);
    if (!result)
        error = "The result can't be decrypted or unpacked.";
    return result;
}
