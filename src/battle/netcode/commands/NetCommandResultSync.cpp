#include "battle/netcode/commands/NetCommandResultSync.h"

#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "core/text/StringExts.h"
#include "data/model/fighters/CharacterCard.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "net/realtime/records.pb.h"

#include <algorithm>

void NetCommandResultSync::SyncRoundEndResult(
    const google::protobuf::RepeatedPtrField<TAV::C2S::Protocol::User_Check_Data>& entries)
{
    NetCodeBase& service = *NetCodeManager::GetService();
    for (Character* fighter : {service.m_myActiveCharacter.Get(), service.m_otherActiveCharacter.Get()}) {
        if (!fighter || !fighter->CharacterData())
            continue;
        const auto found = std::find_if(entries.begin(), entries.end(), [&](const auto& entry) {
            return StringExts::CompareToIgnoreCase(entry.account_id(), fighter->CharacterData()->OwnerAccountID) == 0;
        });
        if (found == entries.end())
            continue;
        fighter->SyncBattleData(&*found);
        if (service.SceneMultiDuel)
            service.SceneMultiDuel->Controller()->KeepVerdict(*fighter);
    }
}
