#include "lobby/home/BattleReadyController.h"

#include "core/patterns/Singleton.h"

namespace {
struct BattleReadyHolder : Singleton<BattleReadyHolder> {
    std::unique_ptr<BattleReadyController> current;

    // One of its callbacks may still be running.
    std::unique_ptr<BattleReadyController> released;
};
} // namespace

BattleReadyController* BattleReadyController::Instance()
{
    std::unique_ptr<BattleReadyController>& current = BattleReadyHolder::Instance()->current;
    if (!current) {
        current = std::make_unique<BattleReadyController>();
        current->SetMatchRoomEnterNotify({});
    }
    return current.get();
}

void BattleReadyController::RegistHandler()
{
    PacketHandler->RegistHandler();
}

void BattleReadyController::Release()
{
    PacketHandler->UnregistHandler();
    BattleReadyHolder& holder = *BattleReadyHolder::Instance();
    if (holder.current.get() == this)
        holder.released = std::move(holder.current);
}

void BattleReadyController::SetClientConnectInfoCallback(std::function<void(c2s::eRESULT_TYPE)> callback)
{
    PacketHandler->onClientConnectInfo = [callback](const c2s::Response::SA_Client_Connect_Info& reply) {
        if (callback)
            callback(reply.result_type());
    };
}

void BattleReadyController::SetReconnectPvpFriendCallback(std::function<void(c2s::eUSER_STATE)> callback)
{
    PacketHandler->onReconnectPvpFriend = [callback](const c2s::Response::SA_Reconnect_PvP_Friend& reply) {
        if (callback)
            callback(reply.state());
    };
}

void BattleReadyController::SetMatchRoomEnterNotify(std::function<void()> callback)
{
    PacketHandler->onMatchRoomEnterNotify = [this, callback] {
        OnMatchRoomEnterNotify();
        if (callback)
            callback();
    };
}

// --- Nothing calls these yet ---

void BattleReadyController::SetMatchRoomEnterCallback(
    std::function<void(const c2s::Response::MatchRoomEnterResponse&)> callback)
{
    PacketHandler->onMatchRoomEnter = std::move(callback);
}
