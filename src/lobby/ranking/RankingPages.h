#pragma once
// Nothing in the program uses these yet.
#include "app/ui/UIBase.h"

// The page of the ranking screen that holds the tiers.
class UIPage_RankingClass : public UIBase {
    FIELDS_OF(UIPage_RankingClass, UIBase)
};

// The page of the ranking screen that holds the players.
class UIPage_RankingList : public UIBase {
    FIELDS_OF(UIPage_RankingList, UIBase)
};
