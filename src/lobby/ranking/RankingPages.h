#pragma once
// No template has these components yet: UIPage_UserRanking shows both the tiers and the players.
#include "app/ui/UIBase.h"

// A page for the tiers alone.
class UIPage_RankingClass : public UIBase {
    FIELDS_OF(UIPage_RankingClass, UIBase)
};

// A page for the players alone.
class UIPage_RankingList : public UIBase {
    FIELDS_OF(UIPage_RankingList, UIBase)
};
