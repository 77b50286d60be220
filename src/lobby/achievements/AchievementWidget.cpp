#include "lobby/achievements/AchievementWidget.h"

#include "app/messages/Telegram.h"
#include "app/messages/TelegramCenter.h"

void AchievementWidget::OnEnabled()
{
    TelegramCenter* center = TelegramCenter::Instance();
    center->AddObserver(this, TelegramMessage::UI::UIRefresh_Achievement);
    center->AddObserver(this, TelegramMessage::UI::UIRefresh_AchievementGroup);
    center->AddObserver(this, TelegramMessage::UI::UIRefresh_AchievementTrophy);
    center->AddObserver(this, TelegramMessage::SimpleCutscene::Event1);
    RefreshUI();
}

void AchievementWidget::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}
