#include "lobby/rewards/UIUnit_Reward.h"

#include "core/text/Format.h"
#include "core/text/StringDefine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_Reward);
REGISTER(UIUnit_SmallRewardList);

void UIUnit_Reward::UpdateContent(const GameData::Goods& goods)
{
    m_unitReward->SetData(&goods);
    m_unitReward->DescribeOnClick();
    m_unitReward->ShowCount(false);
    m_txtName->text = goods.Name;
    m_txtCount->text = "x" + StringDefine::LongToDispalyString(goods.Count);
}

void UIUnit_SmallRewardList::SetRewardList(std::span<const GameData::Goods> rewards)
{
    for (size_t i = 0; i < m_unitRewardList.size(); ++i) {
        m_unitRewardList[i]->object->SetActive(i < rewards.size());
        if (i < rewards.size())
            m_unitRewardList[i]->UpdateContent(rewards[i]);
    }
}
