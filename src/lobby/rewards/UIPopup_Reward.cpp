#include "lobby/rewards/UIPopup_Reward.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollGrid.h"
#include "lobby/rewards/UIUnit_Reward.h"

REGISTER(UIPopup_Reward, "P_Reward_canvas");

void UIPopup_Reward::SetReward(std::vector<GameData::Goods> rewards, bool useNoti)
{
    // The height of m_scrollView in the template, where the notice covers the lower end of the list.
    constexpr float FullHeight = 707;

    const float noticeHeight = useNoti ? m_imgBottomNoti->object->Get<RectTransform>()->LaidOutSize().y : 0;
    m_imgBottomNoti->object->SetActive(useNoti);
    m_scrollView->object->Get<RectTransform>()->SetHeight(FullHeight - noticeHeight);
    m_scrollView->Relayout();
    m_scrollView->SetContents<UIUnit_Reward>(std::move(rewards));
    m_scrollView->JumpTo(0);
}
