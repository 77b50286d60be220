#include "app/popups/RewardPopupController.h"

#include "lobby/rewards/UIPopup_ChoiceReward.h"
#include "lobby/rewards/UIPopup_Reward.h"

void RewardPopupController::OpenRewardPopup(const std::vector<GameData::Goods>& goods, bool useNoti)
{
    OpenPopup(&UIPopup_Reward::SetReward, goods, useNoti);
}

void RewardPopupController::OpenRewardPopup(const GameData::Goods& goods, bool useNoti)
{
    OpenRewardPopup(std::vector{goods}, useNoti);
}

void RewardPopupController::OpenChoiceRewardPopup(const GameData::Item& ticket, bool canSelect)
{
    OpenPopup(&UIPopup_ChoiceReward::SetChoiceRewardList, ticket, canSelect);
}

void RewardPopupController::OpenRewardListPopup(const std::vector<GameData::Goods>& goods)
{
    OpenPopup(&UIPopup_ChoiceReward::SetRewardList, goods);
}
