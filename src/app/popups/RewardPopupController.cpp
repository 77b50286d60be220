#include "app/popups/RewardPopupController.h"

#include "core/diagnostics/NotBuilt.h"

void RewardPopupController::OpenRewardPopup(const std::vector<GameData::Goods>&, bool)
{
    return NotBuilt("RewardPopupController::OpenRewardPopup");
}

void RewardPopupController::OpenChoiceRewardPopup(const GameData::Item&, bool)
{
    return NotBuilt("RewardPopupController::OpenChoiceRewardPopup");
}

void RewardPopupController::OpenRewardListPopup(const std::vector<GameData::Goods>&)
{
    return NotBuilt("RewardPopupController::OpenRewardListPopup");
}
