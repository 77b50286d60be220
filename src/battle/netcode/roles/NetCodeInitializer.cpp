#include "battle/netcode/roles/NetCodeInitializer.h"

#include "battle/netcode/roles/PlayerRole.h"
#include "core/diagnostics/NotBuilt.h"

template <class Action, class Conditional, class Updater, class Inputs, class Socket>
static void BindStrategies(NetCodeBase* netCode)
{
    netCode->action = std::make_unique<Action>(netCode);
    netCode->conditional = std::make_unique<Conditional>(netCode);
    netCode->updater = std::make_unique<Updater>(netCode);
    netCode->input = std::make_unique<Inputs>(netCode);
    netCode->socket = std::make_unique<Socket>(netCode);
}

void NetCodeInitializer::Initialize(SyncSimulation::NetCodeType type, NetCodeBase* netCode)
{
    using SyncSimulation::NetCodeType;
    switch (type) {
    case NetCodeType::Player:
        return BindStrategies<NetCodeAction_Player, NetCodeCondition_Player, NetCodeUpdater_Player, NetCodeInput_Player,
                              NetCodeTCP_Player>(netCode);
    case NetCodeType::Replayer:
    case NetCodeType::Observer:
    case NetCodeType::TeamPlayer:
    case NetCodeType::SinglePlay:
    case NetCodeType::Practice:
    case NetCodeType::Tessivar:
        BindStrategies<NetCodeAction_Base, NetCodeCondition, NetCodeUpdate_Base, NetCodeInput, NetCodeTCP>(netCode);
        return NotBuilt("NetCodeInitializer::Initialize for the roles other than Player");
    default: return BindStrategies<NetCodeAction, NetCodeCondition, NetCodeUpdate, NetCodeInput, NetCodeTCP>(netCode);
    }
}
