#pragma once
#include "app/ui/UIBase.h"

namespace GameData {
class Goods;
}

// A fixed row of reward cells.
class UIUnit_SmallRewardList : public UIBase {
public:
    // Cells without an entry are hidden.
    void SetRewardList(const std::vector<GameData::Goods>& rewards);
    int32_t GetMaxCount() const;

    FIELDS_OF(UIUnit_SmallRewardList, UIBase)
};
