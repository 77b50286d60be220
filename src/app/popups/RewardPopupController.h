#pragma once
#include "core/patterns/Singleton.h"

#include <vector>

namespace GameData {
class Goods;
class Item;
} // namespace GameData

// Opens the popups that list goods: those just received, and those that a ticket or a box offers.
class RewardPopupController : public Singleton<RewardPopupController> {
public:
    // Shows what the player has received already. With `useNoti` it also says that not everything could be received.
    void OpenRewardPopup(const std::vector<GameData::Goods>& goods, bool useNoti = false);
    void OpenRewardPopup(const GameData::Goods& goods, bool useNoti = false);

    // Shows what a select ticket offers. With `canSelect` the player may trade the ticket for one of the choices.
    void OpenChoiceRewardPopup(const GameData::Item& ticket, bool canSelect);

    // Shows what a reward box may yield.
    void OpenRewardListPopup(const std::vector<GameData::Goods>& goods);
};
