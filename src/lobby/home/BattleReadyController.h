#pragma once
#include "net/realtime/handlers/BattleReadyPacketHandler.h"

#include <memory>

// Holds the one packet handler for the time between a found match and its battle. The lobby and the match lobbies bind
// their callbacks on it, each replacing those of the screen before.
class BattleReadyController {
public:
    using Handler = BattleReadyPacketHandler;

    // Creates the controller when there is none.
    static BattleReadyController* Instance();

    // Joins the handler to the game server's connection.
    void RegistHandler();

    // Ends this controller: the next Instance makes a new one. A callback of the handler may call it.
    void Release();

    void SetClientConnectInfoCallback(std::function<void(c2s::eRESULT_TYPE)> callback);
    void SetReconnectPvpFriendCallback(std::function<void(c2s::eUSER_STATE)> callback);

    // `callback` runs after IsCompleteMatchRoomEnter has been set. Nothing sets a callback yet, nor reads that member.
    void SetMatchRoomEnterNotify(std::function<void()> callback);

    // Nothing calls this yet.
    void SetMatchRoomEnterCallback(std::function<void(const c2s::Response::MatchRoomEnterResponse&)> callback);

    const std::unique_ptr<Handler> PacketHandler = std::make_unique<Handler>();

    // The server has said that everybody is in the room.
    bool IsCompleteMatchRoomEnter = false;

private:
    void OnMatchRoomEnterNotify() { IsCompleteMatchRoomEnter = true; }
};
