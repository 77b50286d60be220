#include "economy/fighters/FatigueUpdater.h"

#include "app/messages/MessageDispatcher.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/CommonRecords.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/system/HelpTable.h"
#include "economy/fighters/CharacterCardManager.h"
#include "net/NetworkManager.h"
#include "net/web/calls/RenewCalls.h"

const bool FatigueUpdater::s_resets = OnReset([] { m_sendUpdate = false; });

static bool IsRecoveryDue(const FatigueData* fatigue)
{
    return fatigue && fatigue->TotalValue() < fatigue->TotalMaxValue() &&
           DateTimeExts::IsTimePassed(fatigue->UpdateTime);
}

static void ExplainFatigueOnce()
{
    if (LocalPrefsManager::FatigueWebviewOneshot())
        return;
    TableData::HelpTable::ShowWebView(FatigueUpdater::FATIGUE_WEBVIEW_ONESHOT);
    LocalPrefsManager::SetFatigueWebviewOneshot(true);
}

void FatigueUpdater::UpdateAccountFatigue(int32_t accountFatigue, DateTime updateTime)
{
    m_sendUpdate = false;
    FatigueData* fatigue = MyInfo::Account()->FatigueData.get();
    if (!fatigue)
        return;
    fatigue->SetCurrentFatigue(accountFatigue);
    fatigue->SetUpdateTime(updateTime);
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIRefresh_Fatigue);
}

void FatigueUpdater::UpdateFighterFatigue(std::span<const FighterFatigueInfo> fighters)
{
    m_sendUpdate = false;
    for (const FighterFatigueInfo& info : fighters) {
        const auto card = MyInfo::CharacterCardManager()->GetCharacterCard(info.characterIndex);
        if (!card || !card->FatigueData)
            continue;
        if (info.point == 0)
            ExplainFatigueOnce();
        card->FatigueData->SetCurrentFatigue(info.point);
        card->FatigueData->SetCurrentExtraFatigue(info.restPoint);
        card->FatigueData->SetUpdateTime(DateTimeExts::ToDateTime(info.pointUpdateTime));
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIRefresh_Fatigue);
    }
}

void FatigueUpdater::CheckUpdateTime(const FatigueData* fighter)
{
    const bool isAccountDue = !m_sendUpdate && IsRecoveryDue(MyInfo::Account()->FatigueData.get());
    if (isAccountDue || IsRecoveryDue(fighter))
        m_sendUpdate |= NetworkManager::WEB<RenewCalls>()->RenewPoints();
}
