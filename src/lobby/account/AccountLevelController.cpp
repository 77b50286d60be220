#include "lobby/account/AccountLevelController.h"

#include "core/diagnostics/NotBuilt.h"
#include "data/tables/battle/RankTable.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkManagerWEB.h"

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
        NetworkManager::WEB()->Send_VSL_Funnel(VelquorFunnelType::Rank2);
    else if (rank == 4)
        NetworkManager::WEB()->Send_VSL_Funnel(VelquorFunnelType::Rank4);
    else if (rank == 6)
        NetworkManager::WEB()->Send_VSL_Funnel(VelquorFunnelType::Rank6);
}

void AccountLevelController::OpenLevelUpPopup(std::function<void()>)
{
    return NotBuilt("AccountLevelController::OpenLevelUpPopup");
}
