#include "lobby/home/LobbyUnits.h"

#include "app/messages/TelegramCenter.h"
#include "app/widgets/CountdownText.h"
#include "app/widgets/RemotePicture.h"
#include "app/widgets/TierIcons.h"
#include "app/widgets/UIUnit_NewMark.h"
#include "core/scene/CanvasExts.h"
#include "core/text/MonthName.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/model/match/PenaltyManager.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"

#include <ctime>

REGISTER(UIUnit_LobbyMenu);
REGISTER(UIUnit_CorvaneSeasonInfo);
REGISTER(UIUnit_LobbyTime);
REGISTER(UIUnit_PopupStoreInfo);
REGISTER(UIUnit_Penalty);

// --- A menu button ---

void UIUnit_LobbyMenu::SetIcon(std::string spriteName)
{
    CanvasExts::SafeSetSprite(m_imgIcon, StringDefine::CanvasAtlas_Lobby, std::move(spriteName));
}

void UIUnit_LobbyMenu::SetName(std::string name)
{
    m_txtName->text = std::move(name);
}

void UIUnit_LobbyMenu::SetNewMark(std::vector<NewMarkUIType> types)
{
    m_unitNewMark->SetType(std::move(types), 0);
}

void UIUnit_LobbyMenu::OnClickMenu()
{
    GameData::ShortCutData(m_shortcut).Go();
}

// --- The season ---

void UIUnit_CorvaneSeasonInfo::SetSeasonInfo(int32_t season, std::optional<DateTime> endTime)
{
    m_txtSeason->text = FormatTag("System.Corvane.BattleLog.SeasonValue.Name", season);
    m_objSeasonEvent->SetActive(season == 1);
    if (!endTime) {
        CountdownText::Stop(m_txtRemainTime);
        m_txtRemainTime->text.clear();
        return;
    }
    CountdownText::StartUntil(
        m_txtRemainTime, *endTime,
        [](int64_t seconds) { return DateTimeExts::ToReadableStringTime(TimeSpan::OfSeconds(double(seconds))); },
        {this, [this] { m_txtRemainTime->text = DateTimeExts::ToReadableStringTime({}); }});
}

void UIUnit_CorvaneSeasonInfo::SetTotalBattleStatus(int32_t consecutiveWins, int32_t wins)
{
    m_txtConsecutiveWins->text = std::to_string(consecutiveWins);
    m_txtWins->text = std::to_string(wins);
}

void UIUnit_CorvaneSeasonInfo::SetTierIcon(int32_t tierIndex)
{
    m_unitTierIcon->SetTierIcon(tierIndex);
}

void UIUnit_CorvaneSeasonInfo::SetBlock(bool isBlocked)
{
    m_objBlock->SetActive(isBlocked);
    m_txtSeason->object->SetActive(!isBlocked);
    m_txtRemainTime->object->SetActive(!isBlocked);
    m_unitTierIcon->object->SetActive(!isBlocked);
}

// --- The clock ---

void UIUnit_LobbyTime::SetDateTime(bool isUpdate)
{
    m_isUpdate = isUpdate;
    if (isUpdate)
        Refresh();
}

void UIUnit_LobbyTime::OnFrame()
{
    if (!m_isUpdate)
        return;
    m_sinceRefresh += Clock::UnscaledDelta();
    if (m_sinceRefresh >= 1)
        Refresh();
}

void UIUnit_LobbyTime::Refresh()
{
    m_sinceRefresh = 0;
    const std::time_t seconds = std::time(nullptr);
    std::tm now{};
    localtime_r(&seconds, &now);
    m_txtTime->text = FormatTag("System.Corvane.Lobby.Watch.Time.Name", now.tm_hour, now.tm_min);
    m_txtDate->text = FormatTag("System.Corvane.Lobby.Watch.Date.Name", now.tm_mon + 1, now.tm_mday,
                                StringDefine::GetDayOfWeekString(now.tm_wday), MonthName(now.tm_mon + 1));
}

// --- The limited offer ---

void UIUnit_PopupStoreInfo::SetInfo(std::string title, std::string remainTime, std::string_view iconPath)
{
    m_txtTitle->text = std::move(title);
    SetRemainTime(std::move(remainTime));
    RemotePicture(m_rawIcon, iconPath);
}

void UIUnit_PopupStoreInfo::SetRemain(std::string text)
{
    m_txtRemain->text = std::move(text);
}

void UIUnit_PopupStoreInfo::SetRemainTime(std::string text)
{
    m_txtRemainTime->text = std::move(text);
}

void UIUnit_PopupStoreInfo::EnableRemainTime(bool enable)
{
    m_txtRemainTime->object->SetActive(enable);
}

void UIUnit_PopupStoreInfo::EnableSoldOut(bool enable)
{
    for (const Child<SceneObject>& mark : m_objSoldOut)
        mark->SetActive(enable);
}

// --- The penalty ---

void UIUnit_Penalty::OnEnabled()
{
    m_objPenalty->SetActive(false);
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIRefresh_BattleModeSelect);
}

void UIUnit_Penalty::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}

void UIUnit_Penalty::UpdateDodgePenaltyTime()
{
    m_countdown.Stop();
    m_countdown = StartRoutine(CountDown());
}

void UIUnit_Penalty::SetPenaltyTime(std::string text)
{
    m_txtPenaltyTime->text = std::move(text);
}

Routine UIUnit_Penalty::CountDown()
{
    while (PenaltyManager::IsPenaltyTime()) {
        m_objPenalty->SetActive(true);
        SetPenaltyTime(PenaltyManager::PenaltyRemainTimeString());
        co_await Seconds(1);
    }
    m_objPenalty->SetActive(false);
}
