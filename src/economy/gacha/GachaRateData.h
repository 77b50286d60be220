#pragma once
#include "data/tables/Fwd.h"

#include <string>

// One row of the popup that lists the chances of a summon. A default-constructed one fills the grid's last cell.
struct GachaRateData {
    GachaRateData() = default;
    GachaRateData(const GachaNormalGoodsGroupProto& goods, float rate, bool isPickup);

    std::string Name;
    std::string Thumbnail;
    float Rate = 0; // percent
    bool IsPickup = false;
    bool IsEmpty = true;
};
