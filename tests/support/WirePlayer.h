/*
 * Plays one player's part in making and starting a match over two real sockets, so that a test
 * decides when each request goes out. The constructor logs in on the lobby connection, and Search
 * and Answer go on there until a notice names the port and the room. EnterRoom then opens the game
 * connection, which Pick, PickAndConfirm, SendOrder and SendInput write to, so they must come
 * after it. Waiting goes through WireClient::Await, which drops the messages it passes over: waits
 * must follow the order in which the server sends.
 */
#pragma once
#include "net/realtime/SimpleInputData.h"
#include "servers/Backend.h"
#include "servers/lobby/LobbyServer.h"
#include "servers/web/WebApi.h"
#include "tests/support/WireClient.h"

// A player without a client: it is logged in at the lobby server, and sends a match's requests one by one.
struct WirePlayer {
    static constexpr int32_t SingleMode = 10001;
    static constexpr int32_t TeamMode = 20001;

    WirePlayer(servers::Backend& backend, const std::string& playerId) : lobby(backend.Lobby().Port())
    {
        const servers::WebApi::Credentials credentials = backend.Web().SignIn(playerId);
        accountId = credentials.accountId;
        c2s::Request request;
        request.mutable_cq_login()->set_account_id(accountId);
        request.mutable_cq_login()->set_cert_key(credentials.certKey);
        request.mutable_cq_login()->set_protocol_version(c2s::PROTOCOL_VERSION);
        // The server speaks first on a new connection, and the login goes out only after its
        // greeting has been read.
        lobby.Await(c2s::SERVER_USER_CONNECTION);
        lobby.Send(c2s::LOGIN, request);
        lobby.Await(c2s::LOGIN);
    }

    c2s::Response::MatchResponse Search(int32_t modeIndex = SingleMode)
    {
        c2s::Request request;
        request.mutable_match_request()->set_mode_index(modeIndex);
        lobby.Send(c2s::MATCH_REQUEST, request);
        return lobby.Await(c2s::MATCH_RESPONSE).match_response();
    }

    // Waits for the offer of a match.
    void Answer(bool accepts)
    {
        lobby.Await(c2s::MATCH_READY_NOTIFY);
        SendAnswer(accepts);
    }

    // Does not wait for the offer. A test that has already read MATCH_READY_NOTIFY uses this one,
    // since Answer would wait for a second notice.
    void SendAnswer(bool accepts)
    {
        c2s::Request request;
        request.mutable_match_accept_request()->set_is_accept(accepts);
        lobby.Send(c2s::MATCH_ACCEPT_REQUEST, request);
    }

    // Waits until the match is made. Returns who is in the room.
    c2s::Response::MatchRoomEnterResponse EnterRoom(bool usesAutoGuard = false)
    {
        // Takes the notice off the lobby connection. A test that has already read it passes it to
        // the other overload instead.
        return EnterRoom(lobby.Await(c2s::MATCH_COMPLETE_NOTIFY).match_complete_notify(), usesAutoGuard);
    }

    c2s::Response::MatchRoomEnterResponse EnterRoom(const c2s::Response::MatchCompleteNotify& made,
                                                    bool usesAutoGuard = false)
    {
        // A second call replaces the connection: emplace first destroys the old WireClient, which
        // closes its socket, and then connects to the new port.
        game.emplace(made.connect_port());
        c2s::Request login;
        login.mutable_cq_client_connect_info()->set_account_id(accountId);
        game->Send(c2s::CLIENT_CONNECT_INFO, login);
        game->Await(c2s::CLIENT_CONNECT_INFO);

        c2s::Request request;
        request.mutable_match_room_enter_request()->set_room_id(made.room_id());
        request.mutable_match_room_enter_request()->set_is_auto_guard(usesAutoGuard);
        game->Send(c2s::MATCH_ROOM_ENTER_REQUEST, request);
        const auto room = game->Await(c2s::MATCH_ROOM_ENTER_RESPONSE).match_room_enter_response();
        // The player's side and first slot are known only from its own entry in the room's list.
        // If the account is not listed, both fields keep their earlier values.
        for (const c2s::MatchUserInfo& user : room.user_info_list())
            if (user.account_id() == accountId) {
                isLeft = user.team_type() == c2s::TEAM_LEFT;
                firstSlot = user.team_slot_type();
            }
        return room;
    }

    // Slots count from 1.
    c2s::eRESULT_TYPE Pick(int32_t slot, int32_t fighter)
    {
        c2s::Request request;
        c2s::MatchCharacterInfo& pick = *request.mutable_match_character_change_request()->add_character_info_list();
        pick.set_team_slot_type(static_cast<c2s::eTEAM_SLOT_TYPE>(slot));
        pick.set_index(fighter);
        game->Send(c2s::MATCH_CHARACTER_CHANGE_REQUEST, request);
        return game->Await(c2s::MATCH_CHARACTER_CHANGE_RESPONSE).match_character_change_response().result_type();
    }

    // In a single match the player has three slots, and in a team match one.
    void PickAndConfirm(const std::vector<int32_t>& fighters)
    {
        // Slots are filled upwards from the one the server gave: three fighters from slot 1 go to
        // 1, 2 and 3, and one fighter from slot 2 goes to 2. Pick waits for its answer, so the
        // picks are settled before the confirmation is sent.
        for (int32_t slot = firstSlot; const int32_t fighter : fighters)
            Pick(slot++, fighter);
        game->Send(c2s::MATCH_CHANGE_COMPLETE_REQUEST);
        game->Await(c2s::MATCH_CHANGE_COMPLETE_RESPONSE);
    }

    void SendOrder(std::array<int32_t, 3> orders)
    {
        c2s::Request request;
        for (const int32_t order : orders)
            request.mutable_match_sequence_complete_request()->add_match_sequence_list()->set_character_order(order);
        game->Send(c2s::MATCH_SEQUENCE_COMPLETE_REQUEST, request);
    }

    // Appends one byte for the side to the input's own bytes, 1 for left and 0 for right. The side
    // is a parameter, not the player's field, so a test can build a block for either side.
    static std::string Block(bool isLeft, int32_t frame, float stick = 0)
    {
        const auto bytes = TCPData::SimpleInputData({stick, 0}, -1, frame).m_bytes;
        return std::string(bytes.begin(), bytes.end()) + char(isLeft);
    }

    void SendInput(const std::string& block)
    {
        c2s::Request request;
        request.mutable_cn_input_key_sync()->mutable_byte_arr_message()->set_byte_arr_message(block);
        game->Send(c2s::INPUT_KEY_SYNC, request);
    }

    std::string accountId;
    bool isLeft = false;
    int32_t firstSlot = 1;
    WireClient lobby;
    std::optional<WireClient> game;
};
