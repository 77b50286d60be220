#include "lobby/achievements/UIUnit_AchievementLobbySlot.h"

#include "data/model/achievements/AchievementData.h"

REGISTER(UIUnit_AchievementLobbySlot);

void UIUnit_AchievementLobbySlot::SetData(std::shared_ptr<AchievementData> data, Then<int32_t> clicked, bool isPinGroup)
{
    m_txDesc->text = data ? data->Desc : "";
    m_unitInfo->SetData(std::move(data));
    m_unitInfo->SetClickCallback(std::move(clicked));
    m_objPinMark->SetActive(isPinGroup);
}
