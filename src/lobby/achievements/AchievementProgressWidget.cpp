#include "lobby/achievements/AchievementProgressWidget.h"

#include "app/messages/Telegram.h"
#include "app/widgets/UITextureLoader.h"
#include "core/ids/account.h"
#include "data/model/achievements/AchievementNode.h"

void AchievementProgressWidget::ShowProgress(const AchievementNode& node, const std::string& icon)
{
    UITextureLoader::StartLoad(m_rawIcon, icon);
    m_sliderProgress->SetQuietly(node.ProgressValue());
    m_txPercent->text = node.PercentString();
    m_txCount->text = node.CountString();
    ShowMarks(node);
    if (!m_unlockCutscene)
        return;
    m_unlockCutscene->Stop();
    m_unlockCutscene->object->SetActive(node.ShowUnlock);
    if (node.ShowUnlock)
        m_unlockCutscene->Play();
}

void AchievementProgressWidget::ShowMarks(const AchievementNode& node)
{
    const AchievementState state = node.State();
    m_objOpen->SetActive(state == AchievementState::Open);
    m_objLock->SetActive(state == AchievementState::Lock || node.ShowUnlock);
    m_objComplete->SetActive(state == AchievementState::Complete);
    m_objReddot->SetActive(state == AchievementState::GetReward);
}

bool AchievementProgressWidget::EndUnlockEffect(AchievementNode& node, const Telegram& telegram)
{
    if (telegram.message != TelegramMessage::SimpleCutscene::Event1 || !node.ShowUnlock)
        return false;
    node.SetUnlockFalg(false);
    ShowMarks(node);
    return true;
}
