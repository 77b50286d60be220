#include "app/popups/UIUnit_SmallRewardList.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(UIUnit_SmallRewardList);

void UIUnit_SmallRewardList::SetRewardList(const std::vector<GameData::Goods>&)
{
    return NotBuilt("UIUnit_SmallRewardList::SetRewardList");
}

int32_t UIUnit_SmallRewardList::GetMaxCount() const
{
    return NotBuilt("UIUnit_SmallRewardList::GetMaxCount", 0);
}
