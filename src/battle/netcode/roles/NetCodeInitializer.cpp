#include "battle/netcode/roles/NetCodeInitializer.h"

#include "battle/netcode/roles/ObserverRole.h"
#include "battle/netcode/roles/PlayerRole.h"
#include "battle/netcode/roles/PracticeRole.h"
#include "battle/netcode/roles/ReplayRole.h"
#include "battle/netcode/roles/SinglePlayRole.h"
#include "battle/netcode/roles/TeamPlayerRole.h"
#include "battle/netcode/roles/TessivarRole.h"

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
        return BindStrategies<NetCodeAction_Replay, NetCodeCondition_Replay, NetCodeUpdater_Replay, NetCodeInput_Replay,
                              NetCodeTCP_Replay>(netCode);
    case NetCodeType::Observer:
        return BindStrategies<NetCodeAction_Observer, NetCodeCondition_Observer, NetCodeUpdate_Observer,
                              NetCodeInput_Observer, NetCodeTCP_Observer>(netCode);
    case NetCodeType::TeamPlayer:
        return BindStrategies<NetCodeAction_TeamPlayer, NetCodeCondition_TeamPlayer, NetCodeUpdate_TeamPlayer,
                              NetCodeInput_TeamPlayer, NetCodeTCP_TeamPlayer>(netCode);
    case NetCodeType::SinglePlay:
        return BindStrategies<NetCodeAction_SinglePlay, NetCodeCondition_SinglePlay, NetCodeUpdate_SinglePlay,
                              NetCodeInput_SinglePlay, NetCodeTCP_SinglePlay>(netCode);
    case NetCodeType::Practice:
        return BindStrategies<NetCodeAction_Practice, NetCodeCondition_Practice, NetCodeUpdate_Practice,
                              NetCodeInput_Practice, NetCodeTCP_Practice>(netCode);
    case NetCodeType::Tessivar:
        return BindStrategies<NetCodeAction_Tessivar, NetCodeCondition_Tessivar, NetCodeUpdate_Tessivar,
                              NetCodeInput_Tessivar, NetCodeTCP_Tessivar>(netCode);
    default: return BindStrategies<NetCodeAction, NetCodeCondition, NetCodeUpdate, NetCodeInput, NetCodeTCP>(netCode);
    }
}
