#include "data/model/profile/ProfileData.h"

#include "core/ids/goods.h"
#include "data/messages/PlayerMessages.h"
#include "data/model/cosmetics/LobbyCosmetics.h"
#include "data/tables/account/LobbyFighterBGTable.h"
#include "data/tables/account/LobbyFighterTable.h"

namespace GameData {
ProfileData::ProfileData(const TAV::Vyr::Api::Protocol::AccountDetailResponse& reply) : NickName(reply.nickName)
{
    if (const auto& title = reply.accountTitleInfo) {
        AccountTitleIndex = title->AccountTitleIndex;
        AccountTitleBGIndex = title->AccountTitleBGIndex;
        AccountTitleColorIndex = title->AccountTitleColorIndex;
    }
    if (const auto& icon = reply.profileInfo) {
        IconIndex = icon->iconIndex;
        IconFrameIndex = icon->iconFrameIndex;
    }
    if (reply.playerAccount)
        Exp = reply.playerAccount->Exp;

    for (const LobbyFighterInfo& item : reply.LobbyFighterInfoList) {
        const auto type = static_cast<GoodsType>(item.ItemType);
        if (type == GoodsType::LobbyFighter)
            lobbyData = std::make_shared<LobbyFighterData>(TableData::LobbyFighterTable::Find(item.ItemIndex), 0);
        else if (type == GoodsType::LobbyFighterBG)
            lobbyBgData = std::make_shared<LobbyFighterBGData>(TableData::LobbyFighterBGTable::Find(item.ItemIndex), 0);
    }
}
} // namespace GameData
