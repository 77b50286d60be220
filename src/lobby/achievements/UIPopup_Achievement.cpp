#include "lobby/achievements/UIPopup_Achievement.h"

#include "lobby/achievements/AchievementManager.h"
#include "lobby/achievements/UIUnit_AchievementSlot.h"

REGISTER(UIPopup_Achievement, "P_Achievement_canvas");

void UIPopup_Achievement::SetData(std::shared_ptr<AchievementGroupData> group)
{
    m_groupData = std::move(group);
    m_txTitle->text = m_groupData->Name();
    m_unitTrophyGroup->RefreshUI();
    m_pageList->SetContents<UIUnit_AchievementSlotList>(m_groupData->UIDataList);
    m_pageList->JumpTo(0);
    RefreshPinButton();
}

bool UIPopup_Achievement::IsPinned() const
{
    return AchievementManager::Instance()->PinGroupData == m_groupData;
}

void UIPopup_Achievement::RefreshPinButton()
{
    m_objPinButton->object->SetActive(m_groupData->ShowPinButton());
    m_objPinActive->SetActive(IsPinned());
}

void UIPopup_Achievement::OnClickPin()
{
    AchievementManager::Instance()->SetPinGroupData(IsPinned() ? nullptr : m_groupData);
    RefreshPinButton();
}
