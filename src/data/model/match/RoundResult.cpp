#include "data/model/match/RoundResult.h"

#include "core/ids/account.h"

static eGameResult OpponentResultOf(eGameResult result)
{
    if (result == eGameResult::Draw)
        return eGameResult::Draw;
    return result == eGameResult::Win ? eGameResult::Lose : eGameResult::Win;
}

RoundResult::RoundResult(int32_t round, int32_t myIndex, std::string myAccountId, int32_t targetIndex,
                         std::string targetAccountId, eGameResult result, bool isExtraRound)
    : Round(round), MyIndex(myIndex), MyAccountId(std::move(myAccountId)), TargetIndex(targetIndex),
      TargetAccountId(std::move(targetAccountId)), GameResult(result), TargetGameResult(OpponentResultOf(result)),
      IsExtraRound(isExtraRound)
{}
