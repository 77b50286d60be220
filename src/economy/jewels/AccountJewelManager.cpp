#include "economy/jewels/AccountJewelManager.h"

#include "core/ids/fighters.h"
#include "core/ids/goods.h"
#include "data/messages/AccountMessages.h"
#include "data/model/equipment/AccountJewelStatData.h"
#include "data/tables/fighters/AccountJewelLevelTable.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

void AccountJewelManager::SetAccountJewelInfo(const std::optional<AccountJewelInfo>& info)
{
    IsOpenAccountJewel = info.has_value();
    if (!info)
        return;
    AccountMainJewelLevel = info->limitStat;
    m_subJewelList = {
        std::make_shared<GameData::AccountJewelStatData>(AccountJewelStatType::Attack, info->stat1),
        std::make_shared<GameData::AccountJewelStatData>(AccountJewelStatType::Defence, info->stat2),
        std::make_shared<GameData::AccountJewelStatData>(AccountJewelStatType::HP, info->stat3),
    };
}

void AccountJewelManager::CheckOpenAccountJewel(int32_t totalMasteryLevel)
{
    MasteryLevel = totalMasteryLevel;
    if (!IsOpenAccountJewel && MasteryLevel >= TableData::AccountJewelLevelTable::GetUnlockMainJewelMasteryLevel(0))
        NetworkManager::WEB<AccountCalls>()->SendAccountJewelInfo({});
}

void AccountJewelManager::ParseAccountJewelInfo(const AccountJewelInfoResponse& reply)
{
    SetAccountJewelInfo(reply.accountJewelInfo);
    SetMatseryLevel(reply.masteryTotalLevel);
}

const GameData::AccountJewelStatData* AccountJewelManager::FindSubJewel(AccountJewelStatType type) const
{
    const auto found = std::ranges::find(m_subJewelList, type, &GameData::AccountJewelStatData::Type);
    return found == m_subJewelList.end() ? nullptr : found->get();
}

int32_t AccountJewelManager::GetSubJewelLevel(AccountJewelStatType type) const
{
    const GameData::AccountJewelStatData* jewel = FindSubJewel(type);
    return jewel ? jewel->Level : 0;
}

Fixed64 AccountJewelManager::GetAccountJewelStatRate(AccountJewelStatType type) const
{
    const GameData::AccountJewelStatData* jewel = FindSubJewel(type);
    return jewel ? jewel->StatRate : Fixed64();
}

Fixed64 AccountJewelManager::GetStatValue(FighterMasteryStatSlotType slot) const
{
    switch (slot) {
    case FighterMasteryStatSlotType::Attack: return GetAccountJewelStatRate(AccountJewelStatType::Attack);
    case FighterMasteryStatSlotType::Hp: return GetAccountJewelStatRate(AccountJewelStatType::HP);
    case FighterMasteryStatSlotType::Defense: return GetAccountJewelStatRate(AccountJewelStatType::Defence);
    default: return 0;
    }
}
