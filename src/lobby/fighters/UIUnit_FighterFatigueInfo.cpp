#include "lobby/fighters/UIUnit_FighterFatigueInfo.h"

#include "app/messages/TelegramCenter.h"
#include "app/popups/Notice.h"
#include "core/ids/lobby.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "economy/fighters/FatigueUpdater.h"
#include "engine/ui/Text.h"
#include "lobby/events/EventPageController.h"
#include "lobby/events/EventPageManager.h"

REGISTER(UIUnit_FighterFatigueInfo);

static std::string FatiguePoints(int32_t value, int32_t maximum)
{
    return FormatTag("System.Corvane.StaminaValue", value, maximum);
}

void UIUnit_FighterFatigueInfo::Initialize()
{
    UIBase::Initialize();
    m_unitFatigue->Initialize();
    OnClickToolTipHide();
}

void UIUnit_FighterFatigueInfo::SetData(std::shared_ptr<const FatigueData> data)
{
    m_data = std::move(data);
    RefreshUI();
    ResetUpdater();
    if (m_data)
        m_updater = StartRoutine(UpdateRemainTime());
}

void UIUnit_FighterFatigueInfo::RefreshUI()
{
    if (!m_data)
        return;
    m_txtBaseValue->text = FatiguePoints(m_data->Value, m_data->MaxValue);
    m_txtExtraValue->text = FatiguePoints(m_data->ExtraValue, m_data->ExtraMaxValue);
    if (const auto& account = MyInfo::Account()->FatigueData)
        m_txtTotalValue->text = FatiguePoints(account->TotalValue(), account->TotalMaxValue());
    m_objAccountLock->SetActive(!EventPageManager::Instance()->IsBattlePassBenefit());
    m_unitFatigue->SetData(m_data->ExtraNormalize(), m_data->Normalize());
}

Routine UIUnit_FighterFatigueInfo::UpdateRemainTime()
{
    while (true) {
        // What is full waits for nothing.
        const std::string time = m_data->RemainTimeString();
        m_txtFatigueRemainTime->text = m_data->Value < m_data->MaxValue ? time : "";
        m_txtExtraFatigueRemainTime->text = m_data->ExtraValue < m_data->ExtraMaxValue ? time : "";
        if (const auto& account = MyInfo::Account()->FatigueData)
            m_txtAccountFatigueRemainTime->text =
                account->TotalValue() < account->TotalMaxValue() ? account->RemainTimeString() : "";
        FatigueUpdater::CheckUpdateTime(m_data.get());
        co_await Seconds(1);
    }
}

void UIUnit_FighterFatigueInfo::OnClickEventPage()
{
    const int32_t passIndex = EventPageManager::Instance()->GetBattlePassIndexByBenefit();
    if (passIndex == 0)
        Notice("System.Corvane.BattlePass_NeedUpgrade_01.Name");
    else
        EventPageController::Open({this, [this] { RefreshUI(); }}, EventPageType::BattlePass, passIndex);
}

void UIUnit_FighterFatigueInfo::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::UIRefresh_Fatigue)
        RefreshUI();
}

void UIUnit_FighterFatigueInfo::OnEnabled()
{
    SetData(m_data);
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIRefresh_Fatigue);
}

void UIUnit_FighterFatigueInfo::OnDisabled()
{
    ResetUpdater();
    TelegramCenter::Instance()->RemoveObserver(this);
}
