#pragma once
#include "lobby/history/UIPopup_SingleBattleHistoryDetail.h"
#include "lobby/jewels/UIPopup_AccountJewelEnchant.h"
#include "lobby/mastery/UIPopup_FighterMasteryExchangePoint.h"
#include "lobby/profile/UIPopup_AccountIconSelect.h"

// Other names of the screens' classes.
using BattleHistoryDetailController = UIPopup_SingleBattleHistoryDetail;
using AccountJewelEnchantController = UIPopup_AccountJewelEnchant;
using FighterMasteryExchangePointController = UIPopup_FighterMasteryExchangePoint;
using AccountIconSelectController = UIPopup_AccountIconSelect;
