#include "lobby/achievements/UIUnit_AchievementTab.h"

#include "app/messages/MessageDispatcher.h"
#include "core/scene/CanvasExts.h"
#include "core/text/StringDefine.h"
#include "data/model/achievements/AchievementCategoryData.h"

REGISTER(UIUnit_AchievementTab);

void UIUnit_AchievementTab::SetData(std::shared_ptr<AchievementCategoryData> category)
{
    m_data = std::move(category);
    for (const Child<Image>& icon : m_imgIcons)
        CanvasExts::SafeSetSprite(icon, StringDefine::CanvasAtlas_Achievement,
                                  std::string(m_data->CategorySpriteName()));
    CanvasExts::SafeSetText(m_txCategorys, m_data->Name());
    RefreshUI();
}

void UIUnit_AchievementTab::Select(const AchievementCategoryData* category)
{
    m_objSelect->SetActive(m_data.get() == category);
}

void UIUnit_AchievementTab::RefreshUI()
{
    m_objReddot->SetActive(m_data && m_data->IsGetRewardState());
}

void UIUnit_AchievementTab::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::UIRefresh_Achievement)
        RefreshUI();
}

void UIUnit_AchievementTab::OnClickTab()
{
    if (m_data)
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_AchievementCategory,
                                                  static_cast<int32_t>(m_data->Category()));
}
