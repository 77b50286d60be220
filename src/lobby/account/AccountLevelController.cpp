#include "lobby/account/AccountLevelController.h"

#include "core/ids/net.h"
#include "data/tables/battle/RankTable.h"
#include "lobby/account/UIPopup_AccountLevelUp.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"

void AccountLevelController::SetExp(int32_t prevExp, int32_t exp)
{
    m_prevExp = prevExp;
    m_Exp = exp;
    int32_t prevRank = 0;
    int32_t rank = 0;
    TableData::RankTable::GetRank(prevExp, prevRank);
    TableData::RankTable::GetRank(exp, rank);
    m_levelUp = prevRank < rank;

    if (rank == 2)
        NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::Rank2);
    else if (rank == 4)
        NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::Rank4);
    else if (rank == 6)
        NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::Rank6);
}

void AccountLevelController::OpenLevelUpPopup(std::function<void()> onClose)
{
    if (!std::exchange(m_levelUp, false)) {
        if (onClose)
            onClose();
        return;
    }
    int32_t prevRank = 0;
    int32_t rank = 0;
    TableData::RankTable::GetRank(m_prevExp, prevRank);
    TableData::RankTable::GetRank(m_Exp, rank);
    const int32_t prevMaxAP = TableData::RankTable::GetMaxAP(prevRank);
    UIPopup_AccountLevelUp::Open({.rank = rank,
                                  .maxAP = prevMaxAP,
                                  .maxApIncrement = TableData::RankTable::GetMaxAP(rank) - prevMaxAP,
                                  .ap = m_prevAP,
                                  .apIncrement = m_AP - m_prevAP},
                                 std::move(onClose));
}
