#include "lobby/ranking/RankingPages.h"

REGISTER(UIPage_RankingClass);
REGISTER(UIPage_RankingList);
