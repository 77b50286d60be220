#pragma once
#include "data/tables/Fwd.h"

#include <string>

// Says what the player has to do for an achievement. Returns an empty text for an unknown type.
std::string DescribeAchievement(const AchievementProto& row);
