#include "lobby/home/UIView_Lobby_2.h"

#include "app/messages/TelegramCenter.h"
#include "app/popups/ToolsQuit.h"
#include "app/sound/SoundManager.h"
#include "app/ui/ShortCutManager.h"
#include "app/ui/UIManager.h"
#include "app/widgets/ParentSet.h"
#include "app/widgets/SpineManager.h"
#include "core/ids/lobby.h"
#include "core/ids/shortcuts.h"
#include "core/text/StringDefine.h"
#include "core/time/DateTimeExts.h"
#include "data/model/achievements/AchievementData.h"
#include "data/model/achievements/AchievementGroupData.h"
#include "economy/seasons/SeasonManager.h"
#include "engine/audio/Audio.h"
#include "engine/system/Application.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/achievements/UIUnit_AchievementLobbySlot.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/notices/UIUnit_LineNotice.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "net/NetworkManager.h"
#include "net/web/calls/RenewCalls.h"

REGISTER(UIView_Lobby_2, "V_Lobby_canvas");

void UIView_Lobby_2::Initialize()
{
    UIBase::Initialize();
    for (const MenuBar* bar : {&m_side, &m_bottom})
        for (const Ref<UIUnit_LobbyMenu>& button : bar->buttons)
            button->SetActive(false);
    if (m_achievementSlots.empty())
        m_achievementSlots = object->FindAllBelow<UIUnit_AchievementLobbySlot>(Which::All);
    for (const Ref<UIUnit_AchievementLobbySlot>& slot : m_achievementSlots)
        slot->object->SetActive(false);

    ScaleFighter();
    m_showMMR = false;
    m_txtMMR->object->SetActive(false);
    EnablePopupStoreInfo(false);
    m_hide.ShowAtOnce();
    m_unitTime->SetDateTime(false);
    m_unitTime->SetActive(false);
    SetChangeOffest(true);
}

// The player may resize the window at any time.
void UIView_Lobby_2::OnFrame()
{
    ScaleFighter();
}

void UIView_Lobby_2::ScaleFighter()
{
    const Device& screen = Application::Machine();
    if (screen.height <= 0)
        return;
    const float scale = float(screen.width) / float(screen.height) * 0.4f;
    m_trFighterScale->SetLocalScale({scale, scale, scale});
}

void UIView_Lobby_2::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIShow_MMR);
}

void UIView_Lobby_2::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}

void UIView_Lobby_2::HandleMessage(const Telegram&)
{
    m_showMMR = !m_showMMR;
    m_txtMMR->object->SetActive(m_showMMR);
    const SeasonInfo* record = SeasonManager::SeasonInfo();
    m_txtMMR->text = "MMR : " + (record ? std::to_string(record->Mmr) : "--");
}

bool UIView_Lobby_2::EscapeEvent()
{
    Ombrine::Tools::ShowGameQuit();
    return true;
}

// --- Menus ---

static std::vector<NewMarkUIType> NewMarksOfMenu(ShortCutType target)
{
    switch (target) {
    case ShortCutType::AchievementCategory:
    case ShortCutType::AchievementGroup:
    case ShortCutType::Achievement: return {NewMarkUIType::Achievement};
    case ShortCutType::Inventory:
        return {NewMarkUIType::ControllerItem, NewMarkUIType::ControllerBox, NewMarkUIType::ControllerJewel};
    case ShortCutType::Fighter: return {NewMarkUIType::Fighter};
    case ShortCutType::PostBox: return {NewMarkUIType::Post};
    default: return {NewMarkUIType::None};
    }
}

UIUnit_LobbyMenu* UIView_Lobby_2::MenuBar::TakeButton()
{
    for (const Ref<UIUnit_LobbyMenu>& button : buttons)
        if (!button->isActive())
            return button;
    return buttons.emplace_back(Instantiate(model.Get(), parent)->Get<UIUnit_LobbyMenu>());
}

void UIView_Lobby_2::AddMenu(std::string name, std::string icon, std::string moveTarget, bool isBottom)
{
    const GameData::ShortCutData target(std::move(moveTarget));
    UIUnit_LobbyMenu* button = (isBottom ? m_bottom : m_side).TakeButton();
    button->SetIcon(std::move(icon));
    button->SetName(std::move(name));
    button->SetShortcut(target);
    button->SetNewMark(NewMarksOfMenu(target.Type()));
    button->SetActive(true);
    button->transform->SetSiblingIndex(-1);
}

void UIView_Lobby_2::SetEventButtonLocation()
{
    m_btnEventPage->transform->SetSiblingIndex(-1);
}

void UIView_Lobby_2::ShowEventPage(bool show)
{
    m_btnEventPage->SetActive(show);
}

// --- Contents ---

void UIView_Lobby_2::EnableController(bool isEquipped, bool needCharge)
{
    m_objControllerConnected->SetActive(isEquipped);
    m_objNoController->SetActive(!isEquipped);
    m_objControllerNeedCharge->SetActive(needCharge);
}

void UIView_Lobby_2::SetSeasonInfo(const Season& season)
{
    m_unitSeasonInfo->SetSeasonInfo(season.SeasonNo, season.EndDate);

    // The reply that brings the season also brings the penalty.
    m_unitPenalty->UpdateDodgePenaltyTime();
}

void UIView_Lobby_2::SetBattleStatus(const SeasonInfo& record)
{
    m_unitSeasonInfo->SetTotalBattleStatus(record.ConsecutivelyWinValue, record.WinCount);
}

void UIView_Lobby_2::SetSpine()
{
    m_spine->SetActive(true);
    LobbyFighterManager::Show(*m_spine, LobbyFighterManager::ApplyLobbyFighterData.get(),
                              LobbyFighterManager::ApplyLobbyFighterBGData.get());
}

void UIView_Lobby_2::SetAchievement()
{
    const AchievementManager& achievements = *AchievementManager::Instance();
    const auto goals = AchievementManager::Instance()->GetLobbyDataList();
    const auto follow = [](int32_t index) { ShortCutManager::ShortCut(ShortCutType::Achievement, index); };
    for (size_t i = 0; i < std::min(goals.size(), m_achievementSlots.size()); ++i) {
        const bool isPinned = achievements.PinGroupData && goals[i]->GroupData &&
                              achievements.PinGroupData->Index() == goals[i]->GroupData->Index();
        m_achievementSlots[i]->object->SetActive(true);
        m_achievementSlots[i]->SetData(goals[i], {this, follow}, isPinned);
    }
}

void UIView_Lobby_2::ShowLineNotice()
{
    m_unitLineNotice->ShowNoticeList();
}

void UIView_Lobby_2::SetPassEndTime()
{
    m_passWatch.Stop();
    m_passWatch = StartRoutine(WatchPassEnd());
}

Routine UIView_Lobby_2::WatchPassEnd()
{
    for (;;) {
        m_passEndTime = EventPageManager::Instance()->GetBattlePassBenefitEndTime();
        if (DateTimeExts::IsTimePassed(m_passEndTime))
            co_return;
        while (!DateTimeExts::IsTimePassed(m_passEndTime))
            co_await Seconds(1);
        NetworkManager::WEB<RenewCalls>()->CallLobbyRenew();
    }
}

// --- The fighter alone ---

void UIView_Lobby_2::OnClickHide()
{
    SetChangeOffest(true);
    m_unitTime->SetDateTime(!m_unitTime->IsUpdate());
    m_unitTime->SetActive(m_unitTime->IsUpdate());
    m_hide.Toggle();
    UIManager::Instance->HideToggle();
    m_onClickHide();
}

void UIView_Lobby_2::OnClickChangeOffset()
{
    SetChangeOffest(!m_offsetValue);
    m_onClickChangeOffset();
}

// A background holds two pictures, one above the other: one for each place of the fighter.
void UIView_Lobby_2::SetChangeOffest(bool isBasic)
{
    m_offsetValue = isBasic;
    if (m_movables.empty())
        return;
    for (const Ref<ParentSet>& movable : m_movables)
        movable->SetParent(isBasic ? 0 : 1);
    m_rawBG->uv = {0, isBasic ? 0.5f : 0, 1, 0.5f};
}

void UIView_Lobby_2::PlayLobbyZoomInSound()
{
    StopLobbyZoomInSound();
    SoundManager::Instance()->PlaySound(StringDefine::LobbyZoomInSoundPath, 1, 0, m_zoomInSource);
}

void UIView_Lobby_2::StopLobbyZoomInSound()
{
    m_zoomInSource->Stop();
}

void UIView_Lobby_2::OnClickFighter()
{
    const auto& voice = LobbyFighterManager::ApplyLobbyFighterVoiceData;
    if (voice && !voice->VoicePath().empty() && !m_voiceSource->IsPlaying())
        SoundManager::Instance()->PlaySound(voice->VoicePath(), 1, 0, m_voiceSource);
}
