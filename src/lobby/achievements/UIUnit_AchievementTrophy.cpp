#include "lobby/achievements/UIUnit_AchievementTrophy.h"

#include "app/messages/Telegram.h"
#include "core/ids/account.h"
#include "core/scene/CanvasExts.h"
#include "core/text/StringDefine.h"
#include "lobby/achievements/AchievementManager.h"

REGISTER(UIUnit_AchievementTrophy);
REGISTER(UIUnit_AchievementTrophyGroup);

static std::string TrophySpriteOf(AchievementGrade grade)
{
    switch (grade) {
    case AchievementGrade::Bronze: return "AchievementGrade_Bronze";
    case AchievementGrade::Silver: return "AchievementGrade_Silver";
    case AchievementGrade::Gold: return "AchievementGrade_Gold";
    case AchievementGrade::Platinum: return "AchievementGrade_Platinum";
    default: return {};
    }
}

void UIUnit_AchievementTrophy::SetData(AchievementGrade grade, int32_t count)
{
    CanvasExts::SafeSetSprite(m_imgTrophy, StringDefine::CanvasAtlas_Achievement, TrophySpriteOf(grade));
    m_txCount->text = std::to_string(count);
}

void UIUnit_AchievementTrophyGroup::RefreshUI()
{
    for (size_t position = 0; position < m_unitTrophys.size(); ++position)
        if (const AchievementTrophyData* trophy = AchievementManager::Instance()->GetTrophyData(position))
            m_unitTrophys[position]->SetData(trophy->Grade, trophy->Count);
}

void UIUnit_AchievementTrophyGroup::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::UIRefresh_AchievementTrophy)
        RefreshUI();
}
