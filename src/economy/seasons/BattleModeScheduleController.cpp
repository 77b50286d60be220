#include "economy/seasons/BattleModeScheduleController.h"

#include "app/popups/Notice.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/model/account/MyInfo.h"
#include "data/model/match/PenaltyManager.h"
#include "data/tables/battle/ModeScheduleTable.h"
#include "data/tables/battle/ModeTable.h"
#include "data/tables/battle/SeasonTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/seasons/SeasonManager.h"
#include "lobby/home/UIPopup_BattleModeSelect.h"
#include "modes/matching/MatchingController.h"
#include "modes/practice/CanvasPopup_PracticeMatchLobby.h"
#include "modes/tutorial/TutorialController.h"

namespace {
struct ModeSchedule : Singleton<ModeSchedule> {
    // Places the windows of the schedule group on the server's current day.
    void Build();

    std::optional<BattleModeData> NextWindowOf(int32_t modeIndex) const;

    std::vector<BattleModeData> m_battleModeDataList{{nullptr, nullptr}};
    int32_t m_season = -1;
    int32_t m_group = 0;
    int32_t m_builtOnDay = 0;
    std::optional<BattleModeData> m_selected;
    Ref<UIPopup_BattleModeSelect> m_popup;
    CallbackListener<> m_onScheduleChanged;
};

int32_t ServerDayNumber()
{
    return TimeSpan{DateTimeExts::ServerTimeNow().ticks}.Days();
}

void ModeSchedule::Build()
{
    m_builtOnDay = ServerDayNumber();
    m_battleModeDataList = {{nullptr, nullptr}};
    for (const ModeScheduleProto* window : TableData::ModeScheduleTable::GetDataList(m_group))
        if (const ModeProto* mode = TableData::ModeTable::Find(window->modeIndex))
            m_battleModeDataList.emplace_back(mode, window);
    std::ranges::stable_sort(m_battleModeDataList, {}, [](const BattleModeData& mode) {
        return std::tuple(!mode.IsOpenAlways, !mode.IsOpen(), mode.StartTime);
    });
}

std::optional<BattleModeData> ModeSchedule::NextWindowOf(int32_t modeIndex) const
{
    std::optional<BattleModeData> first;
    for (const BattleModeData& window : m_battleModeDataList) {
        if (window.IsPracticeMode || window.ModeIndex() != modeIndex)
            continue;
        if (window.IsOpen() || !DateTimeExts::IsTimePassed(window.StartTime))
            return window;
        if (!first || window.StartTime < first->StartTime)
            first = window;
    }
    if (first)
        first->SetNextDay();
    return first;
}

void EnterPractice()
{
    if (!TutorialController::IsSkipped || !GameDefine::useTutorial)
        return CanvasPopup_PracticeMatchLobby::Open();
    UIManager::Instance->ShowSystemMsg_CustomButton(
        FormatTag("System.Corvane.Tutorial.PopUp.Retry.Title.Name"),
        FormatTag("System.Corvane.Tutorial.PopUp.Retry.Desc.Name"),
        FormatTag("System.Corvane.Tutorial.PopUp.Retry.Button.Tutorial.Name"),
        FormatTag("System.Corvane.Tutorial.PopUp.Retry.Button.Practice.Name"), SystemMsgType::Type_OKCancelBack,
        TutorialController::Enter, [] { CanvasPopup_PracticeMatchLobby::Open(); });
}
} // namespace

// --- The schedule ---

void BattleModeScheduleController::Initialize()
{
    ModeSchedule& schedule = *ModeSchedule::Instance();
    schedule.m_season = -1;
    schedule.m_battleModeDataList = {{nullptr, nullptr}};
    schedule.m_popup = nullptr;
}

void BattleModeScheduleController::SetSeasonData(const Season& season)
{
    ModeSchedule& schedule = *ModeSchedule::Instance();
    if (season.SeasonNo == schedule.m_season)
        return;
    schedule.m_season = season.SeasonNo;
    schedule.m_group = season.SeasonTable ? season.SeasonTable->modeScheduleGroup : 0;
    schedule.Build();
    schedule.m_onScheduleChanged.Invoke();
}

void BattleModeScheduleController::SetActionScheduleChanged(const CallbackListener<>::Callback& callback)
{
    ModeSchedule& schedule = *ModeSchedule::Instance();
    schedule.m_onScheduleChanged.RegistListener(callback);
    if (schedule.m_season > 0)
        schedule.m_onScheduleChanged.Invoke();
}

std::vector<BattleModeData> BattleModeScheduleController::GetSelectList()
{
    ModeSchedule& schedule = *ModeSchedule::Instance();
    if (schedule.m_season != -1 && schedule.m_builtOnDay != ServerDayNumber())
        schedule.Build();

    std::vector<BattleModeData> modes{{nullptr, nullptr}};
    for (const int32_t modeIndex : TableData::ModeTable::GetAllModeIndexList())
        if (std::optional<BattleModeData> window = schedule.NextWindowOf(modeIndex))
            modes.push_back(std::move(*window));
    return modes;
}

std::optional<BattleModeData> BattleModeScheduleController::GetSelectModeData(ModeType type)
{
    for (const BattleModeData& mode : GetSelectList())
        if (mode.ModeType() == type)
            return mode;
    return std::nullopt;
}

// --- Choosing a mode ---

const BattleModeData* BattleModeScheduleController::SelectData()
{
    const std::optional<BattleModeData>& selected = ModeSchedule::Instance()->m_selected;
    return selected ? &*selected : nullptr;
}

void BattleModeScheduleController::SelectMode(int32_t modeIndex)
{
    std::optional<BattleModeData>& selected = ModeSchedule::Instance()->m_selected;
    if (selected && selected->ModeIndex() == modeIndex)
        return;
    selected.reset();
    if (const ModeProto* mode = TableData::ModeTable::Find(modeIndex))
        selected.emplace(mode, nullptr);
}

int32_t BattleModeScheduleController::ModeIndex()
{
    return SelectData() ? SelectData()->ModeIndex() : 0;
}

void BattleModeScheduleController::OpenPopup()
{
    if (MatchingController::CheckMatchingProgress())
        return;
    ::OpenPopup(ClassOf<UIPopup_BattleModeSelect>(), [](UIBase* element) {
        auto* popup = dynamic_cast<UIPopup_BattleModeSelect*>(element);
        ModeSchedule::Instance()->m_popup = popup;
        if (!popup)
            return;
        popup->SetHelpIndex(BATTLEMODE_HELPINDEX);
        popup->SetData(GetSelectList());
    });
}

void BattleModeScheduleController::ClosePopup()
{
    if (const Ref<UIPopup_BattleModeSelect> popup = std::exchange(ModeSchedule::Instance()->m_popup, nullptr))
        popup->OnClickClose();
}

void BattleModeScheduleController::EnterMode(BattleModeData mode)
{
    // A second tap while the search is starting must not take the chosen mode away from that search.
    if (MatchingController::CheckMatchingProgress())
        return;
    ModeSchedule::Instance()->m_selected.reset();
    if (mode.IsPracticeMode)
        return EnterPractice();
    if (!CheckEnterMode(mode))
        return;
    ModeSchedule::Instance()->m_selected = mode;
    MatchingController::RequestMatching(mode.ModeIndex());
}

bool BattleModeScheduleController::CheckEnterMode(const BattleModeData& mode)
{
    if (PenaltyManager::IsPenaltyTime() && PenaltyManager::Type != PenaltyType::None) {
        PenaltyManager::ShowMessage();
        return false;
    }
    if (MatchingController::CheckMatchingProgress() || !mode.ModeTable || !mode.ScheduleTable)
        return false;
    if (mode.IsLock()) {
        UIManager::Instance->OpenSystemTimeNotice(mode.UnlockSystemMessage(), 2);
        return false;
    }
    const Season* season = SeasonManager::Season();
    if (!season || season->SeasonNo != ModeSchedule::Instance()->m_season || !mode.IsOpen()) {
        ShowModeCloseMessage();
        return false;
    }
    const ModeProto& rules = *mode.ModeTable;
    return CheckAP(rules.needAP) && CheckFatigue(rules.costFatiguePoints, rules.fatigueCheckCount);
}

bool BattleModeScheduleController::CheckAP(int32_t needAp)
{
    const bool isEnough = CurrencyManager::Instance()->AP() >= needAp;
    if (!isEnough)
        ShowNotEnoughAPMessage();
    return isEnough;
}

bool BattleModeScheduleController::CheckFatigue(int32_t cost, int32_t count)
{
    const bool isEnough = MyInfo::CharacterCardManager()->CheckFatigue(cost, count);
    if (!isEnough)
        ShowNotEnoughFatigueMessage();
    return isEnough;
}

void BattleModeScheduleController::ShowModeCloseMessage()
{
    Notice("System.Corvane.MatchModeSelect.TimeNotice.Cloesd.01.Name");
}

void BattleModeScheduleController::ShowNotEnoughAPMessage()
{
    Notice("System.Corvane.Controller.TimeNotice.Matching.01.Name");
}

void BattleModeScheduleController::ShowNotEnoughFatigueMessage()
{
    Notice("System.Corvane.Matching.TimeNotice.CanNotMatch.01.Name");
}

// --- Nothing calls these yet ---

int32_t BattleModeScheduleController::GetModeIndex(ModeType type)
{
    for (const BattleModeData& mode : ModeSchedule::Instance()->m_battleModeDataList)
        if (mode.ModeType() == type)
            return mode.ModeIndex();
    const ModeProto* row = TableData::ModeTable::Find(type);
    return row ? row->modeIndex : 0;
}

void BattleModeScheduleController::ShowMatchingFailModeCloseMessage()
{
    Notice("System.Corvane.MatchModeSelect.TimeNotice.Cloesd.02.Name");
}
