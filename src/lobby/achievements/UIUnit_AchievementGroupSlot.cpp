#include "lobby/achievements/UIUnit_AchievementGroupSlot.h"

#include "app/messages/MessageDispatcher.h"
#include "app/settings/LocalPrefsManager.h"

REGISTER(UIUnit_AchievementGroupSlot);
REGISTER(UIUnit_AchievementGroupList);

void UIUnit_AchievementGroupSlot::SetData(const AchievementGroupUIData& data)
{
    m_uiData = data;
    RefreshUI();
}

void UIUnit_AchievementGroupSlot::RefreshUI()
{
    const AchievementGroupData* group = m_uiData.GroupData.get();
    if (!group)
        return;
    m_txName->text = group->Name();
    m_objLinkArraw->SetActive(m_uiData.ShowArraw());
    ShowProgress(*group, group->Icon());
}

void UIUnit_AchievementGroupSlot::HandleMessage(const Telegram& telegram)
{
    AchievementGroupData* group = m_uiData.GroupData.get();
    if (!group)
        return;
    if (telegram.message == TelegramMessage::UI::UIRefresh_AchievementGroup && telegram.dataInt == group->Index())
        RefreshUI();
    else if (EndUnlockEffect(*group, telegram))
        LocalPrefsManager::SetAchievementGroupUnlockFlag(group->Index(), true);
}

void UIUnit_AchievementGroupSlot::OnClickSlot()
{
    if (const auto& group = m_uiData.GroupData)
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_AchievementGroup, group->Index());
}

void UIUnit_AchievementGroupList::UpdateContent(const std::vector<AchievementGroupUIData>& line)
{
    for (size_t i = 0; i < m_unitGroupSlots.size(); ++i) {
        m_unitGroupSlots[i]->SetActive(i < line.size());
        if (i < line.size())
            m_unitGroupSlots[i]->SetData(line[i]);
    }
}
