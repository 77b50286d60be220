#include "lobby/achievements/UIUnit_AchievementSlot.h"

#include "app/messages/Telegram.h"
#include "lobby/achievements/AchievementRewards.h"

REGISTER(UIUnit_AchievementSlot);
REGISTER(UIUnit_AchievementSlotList);

void UIUnit_AchievementSlot::SetData(const AchievementUIData& data)
{
    m_uiData = data;
    m_unitInfo->SetData(data.Data);
    RefreshUI();
}

void UIUnit_AchievementSlot::RefreshUI()
{
    const AchievementData* data = m_uiData.Data.get();
    if (!data)
        return;
    AchievementRewards::Show(*m_unitCommonReward, data->RewardData.get());
    m_txName->text = data->Name();
    m_txDesc->text = data->Desc;
    m_objLinkArraw->SetActive(m_uiData.ShowArraw());
}

void UIUnit_AchievementSlot::HandleMessage(const Telegram& telegram)
{
    const bool isRefresh = telegram.message == TelegramMessage::UI::UIRefresh_Achievement;
    if (isRefresh && m_uiData.Data && telegram.dataInt == m_uiData.Data->Index())
        RefreshUI();
}

void UIUnit_AchievementSlot::OnClickSlot()
{
    if (m_uiData.Data && m_callback.show)
        m_callback(m_uiData.Data->Index());
    else
        m_unitInfo->OnClickSlot();
}

void UIUnit_AchievementSlotList::UpdateContent(const std::vector<AchievementUIData>& line)
{
    for (size_t i = 0; i < m_unitSlots.size(); ++i) {
        m_unitSlots[i]->SetActive(i < line.size());
        if (i < line.size())
            m_unitSlots[i]->SetData(line[i]);
    }
}
