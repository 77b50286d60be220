#pragma once
#include "core/patterns/Singleton.h"

#include <vector>

namespace GameData {
class Goods;
class Item;
} // namespace GameData

// Opens the popups that hand out or preview goods.
class RewardPopupController : public Singleton<RewardPopupController> {
public:
    void OpenRewardPopup(const std::vector<GameData::Goods>& goods, bool useNoti = false);
    void OpenRewardPopup(const GameData::Goods& goods, bool useNoti = false);

    // Shows what a select ticket offers. With `canSelect` the player may trade the ticket for one of the choices.
    void OpenChoiceRewardPopup(const GameData::Item& ticket, bool canSelect);

    // Shows what a reward box may yield.
    void OpenRewardListPopup(const std::vector<GameData::Goods>& goods);
};
