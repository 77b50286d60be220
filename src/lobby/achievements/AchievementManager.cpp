#include "lobby/achievements/AchievementManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/lobby.h"
#include "core/ids/views.h"
#include "core/scene/EngineExts.h"
#include "core/scene/ToolsProgram.h"
#include "data/messages/CommonRecords.h"
#include "data/model/achievements/AchievementCategoryData.h"
#include "data/model/events/EventAchievementData.h"
#include "data/tables/events/AchievementCategoryTable.h"
#include "data/tables/events/EventAchievementTable.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/system/Clock.h"
#include "lobby/achievements/AchievementRewards.h"
#include "lobby/achievements/AchievementUpdateChecker.h"
#include "lobby/achievements/UIUnit_AchievementComplete.h"
#include "lobby/frame/NewMarkManager.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

REGISTER(AchievementManager);

void AchievementManager::Initialize()
{
    BuildCategories();
    EventAchievementDataList.clear();
    for (const EventAchievementProto& row : TableData::EventAchievementTable::Iter())
        EventAchievementDataList.push_back(std::make_shared<EventAchievementData>(&row));

    using enum AchievementGrade;
    m_trophyDataList = {{{Platinum}, {Gold}, {Silver}, {Bronze}}};
    m_waitingRewards = 0;
    m_waitingEventRewards = 0;
    BuildIndex();
    for (const auto& category : CategoryDataList)
        category->SetUnlockDataList();
    SetPinGroupData(GetGroupDataByIndex(LocalPrefsManager::GetAchievementGroupPinData()));

    m_completeDataQueue.clear();
    m_durationTime = TableData::ConfigTable::GetFloat(TableData::ConfigType::AchievementCompleteShowDuration, 2);
    m_isUILoadProcess = false;
}

// A new group asks whether its prerequisite is complete, so the old achievements must be gone first.
void AchievementManager::BuildCategories()
{
    m_dataByIndex.clear();
    m_groupByIndex.clear();
    m_onlyCheckClientDataList.clear();
    CategoryDataList.clear();
    for (const AchievementCategoryProto& row : TableData::AchievementCategoryTable::Iter())
        if (row.unused != 1 && row.index() >= 1 && row.index() <= int32_t(AchievementCategory::Max))
            CategoryDataList.push_back(std::make_shared<AchievementCategoryData>(&row));
    std::ranges::stable_sort(CategoryDataList, {}, [](const auto& category) { return category->TableData->order; });
}

void AchievementManager::BuildIndex()
{
    const auto add = [this](const std::vector<std::shared_ptr<AchievementData>>& achievements) {
        for (const auto& achievement : achievements) {
            if (!m_dataByIndex.emplace(achievement->Index(), achievement).second)
                continue;
            Count(*achievement, 1);
            if (achievement->IsClientCheck())
                m_onlyCheckClientDataList.push_back(achievement);
        }
    };
    for (const auto& category : CategoryDataList) {
        for (const auto& group : category->GroupDataList) {
            m_groupByIndex.emplace(group->Index(), group);
            add(group->DataList);
        }
    }
    for (const auto& event : EventAchievementDataList) {
        add(event->DataList);

        // An event that comes again asks for the same achievements, which have one progress.
        for (std::shared_ptr<AchievementData>& achievement : event->DataList)
            achievement = m_dataByIndex.at(achievement->Index());
    }
}

// Adds the achievement to the running counts with a step of 1, and takes it out of them with -1.
void AchievementManager::Count(const AchievementData& achievement, int32_t step)
{
    // An event whose group isn't marked as an event's has achievements without a group row. They are in no category, so
    // neither the trophies nor the red dot of the categories count them.
    if (!achievement.IsComplete() || !achievement.GroupData->TableData)
        return;
    if (achievement.HasGetReward)
        (achievement.IsEventData ? m_waitingEventRewards : m_waitingRewards) += step;
    if (achievement.IsEventData)
        return;
    for (AchievementTrophyData& trophy : m_trophyDataList)
        if (trophy.Grade == achievement.Grade())
            trophy.SetData(trophy.Count + step);
}

AchievementCategory AchievementManager::DefaultCategory() const
{
    for (const auto& category : CategoryDataList)
        if (!category->IsHide())
            return category->Category();
    return AchievementCategory::Achievement;
}

std::shared_ptr<AchievementCategoryData> AchievementManager::GetCategoryData(AchievementCategory category) const
{
    const auto found = std::ranges::find(CategoryDataList, category, &AchievementCategoryData::Category);
    return found == CategoryDataList.end() ? nullptr : *found;
}

std::shared_ptr<AchievementGroupData> AchievementManager::GetGroupDataByIndex(int32_t index) const
{
    const auto found = m_groupByIndex.find(index);
    return found == m_groupByIndex.end() ? nullptr : found->second;
}

std::shared_ptr<AchievementData> AchievementManager::GetDataByIndex(int32_t index) const
{
    const auto found = m_dataByIndex.find(index);
    return found == m_dataByIndex.end() ? nullptr : found->second;
}

std::shared_ptr<EventAchievementData> AchievementManager::GetEventData(int32_t eventIndex) const
{
    const auto found = std::ranges::find(EventAchievementDataList, eventIndex, &EventAchievementData::Index);
    return found == EventAchievementDataList.end() ? nullptr : *found;
}

const AchievementTrophyData* AchievementManager::GetTrophyData(size_t position) const
{
    return position < m_trophyDataList.size() ? &m_trophyDataList[position] : nullptr;
}

bool AchievementManager::HasGetRewardEventData() const
{
    const auto offersReward = [](const auto& event) { return event->IsOpen() && event->HasGetRewardData(); };
    return m_waitingEventRewards > 0 && std::ranges::any_of(EventAchievementDataList, offersReward);
}

bool AchievementManager::IsOnlyCheckClientData(int32_t index) const
{
    const auto achievement = GetDataByIndex(index);
    return achievement && achievement->IsClientCheck();
}

// Only the first incomplete group of each category is asked.
static std::shared_ptr<AchievementData> LobbyGoalOf(
    std::span<const std::shared_ptr<AchievementCategoryData>> categories)
{
    for (const auto& category : categories) {
        const auto group = std::ranges::find_if_not(category->GroupDataList, &AchievementGroupData::IsComplete);
        if (group == category->GroupDataList.end())
            continue;
        if (auto goal = (*group)->GetLobbyDefaultData())
            return goal;
    }
    return nullptr;
}

std::vector<std::shared_ptr<AchievementData>> AchievementManager::GetLobbyDataList() const
{
    std::vector<std::shared_ptr<AchievementData>> goals;
    if (auto goal = LobbyGoalOf(CategoryDataList))
        goals.push_back(std::move(goal));
    if (!PinGroupData)
        return goals;
    const auto next = std::ranges::find_if(PinGroupData->DataList, [](const auto& achievement) {
        return achievement->State() != AchievementState::Lock && achievement->State() != AchievementState::Complete;
    });
    if (next != PinGroupData->DataList.end())
        goals.push_back(*next);
    return goals;
}

void AchievementManager::SetPinGroupData(std::shared_ptr<AchievementGroupData> group)
{
    PinGroupData = std::move(group);
    LocalPrefsManager::SetAchievementGroupPinData(PinGroupData ? PinGroupData->Index() : 0);
}

void AchievementManager::UpdateData(const AchievementInfo& info)
{
    if (const auto achievement = GetDataByIndex(info.AchievementIndex)) {
        const bool wasComplete = achievement->IsComplete();
        Count(*achievement, -1);
        achievement->UpdateData(info);
        Count(*achievement, 1);
        const bool isNews = !wasComplete && achievement->State() == AchievementState::GetReward;
        if (isNews && !achievement->IsEventData && Ombrine::Tools::IsEnterLobbyScene)
            m_completeDataQueue.push_back(achievement);
    }
    NewMarkManager::Instance()->Register(NewMarkUIType::Achievement, m_waitingRewards > 0);
    NewMarkManager::Instance()->Register(NewMarkUIType::EventAchievement, HasGetRewardEventData());
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIRefresh_AchievementTrophy);
}

void AchievementManager::UpdateData(std::span<const AchievementInfo> infos)
{
    for (const AchievementInfo& info : infos)
        UpdateData(info);
}

std::vector<AchievementUpdateData> AchievementManager::GetUpdateDataList(const InGameData& battle) const
{
    std::vector<AchievementUpdateData> updates;
    for (const auto& achievement : m_onlyCheckClientDataList) {
        if (!achievement->IsOpen() || achievement->IsComplete())
            continue;
        if (const int32_t count = AchievementUpdateChecker::Check(*achievement, battle); count > 0)
            updates.push_back({achievement, count});
    }
    return updates;
}

template <class Node>
static void MarkUnlocked(std::span<Node* const> nodes, bool (*hasSeenEffect)(int32_t), MessageId refresh)
{
    for (Node* node : nodes) {
        const bool hasOpened = node->PrevState == AchievementState::Lock && node->State() != AchievementState::Lock;
        if (!hasOpened || hasSeenEffect(node->Index()))
            continue;
        node->SetUnlockFalg(true);
        node->UpdatePrevState();
        MessageDispatcher::DispatchMessageToCenter(0, refresh, node->Index());
    }
}

void AchievementManager::UpdateUnlockData(std::span<AchievementData* const> achievements,
                                          std::span<AchievementGroupData* const> groups)
{
    using enum TelegramMessage::UI;
    MarkUnlocked(achievements, LocalPrefsManager::GetAchievementUnlockFlag, UIRefresh_Achievement);
    MarkUnlocked(groups, LocalPrefsManager::GetAchievementGroupUnlockFlag, UIRefresh_AchievementGroup);
}

void AchievementManager::SendGetReward(const std::shared_ptr<AchievementData>& achievement)
{
    if (!achievement || achievement->State() != AchievementState::GetReward || m_claim.IsPending())
        return;
    const Then<> announce =
        AchievementRewards::Announce(achievement->RewardData, "System.Corvane.Achievement.Result.Title.Name");
    const auto claimed = [this, announce](const AchievementRewardResponse&) {
        announce();
        m_updateCallack();
    };
    m_claim = NetworkManager::WEB<AccountCalls>()->SendAchievementReward(achievement->Index(), {this, claimed});
}

void AchievementManager::OnFrame()
{
    if (m_uiComplete && m_uiComplete->isActive()) {
        if (Clock::Time() >= m_startTime + m_durationTime)
            CloseCompleteNoti();
    } else if (!m_completeDataQueue.empty()) {
        ShowComplete();
    }
}

void AchievementManager::ShowComplete()
{
    if (!m_showCompleteNotice || m_completeDataQueue.empty())
        return;
    if (!m_uiComplete) {
        if (!m_isUILoadProcess && UIManager::IsInstantiated())
            StartRoutine(LoadNotice());
        return;
    }
    const auto achievement = std::move(m_completeDataQueue.front());
    m_completeDataQueue.pop_front();
    RefreshCompleteNotiTime();
    m_uiComplete->Initialize();
    m_uiComplete->SetData(*achievement, GetCategoryData(achievement->Category()).get());
}

Routine AchievementManager::LoadNotice()
{
    constexpr eUIType view = eUIType::V_AchievementComplete_canvas;
    m_isUILoadProcess = true;
    co_await UIManager::Instance->LoadUI(view);
    m_isUILoadProcess = false;
    if (UIManager::Instance)
        m_uiComplete = UIManager::Instance->FindComponent<UIUnit_AchievementComplete>(view);

    // Otherwise every frame would try the load again.
    if (!m_uiComplete)
        m_completeDataQueue.clear();
}

void AchievementManager::SetShowCompleteNoticeFlag(bool show)
{
    m_showCompleteNotice = show;
    if (!show)
        CloseCompleteNoti();
}

void AchievementManager::CloseCompleteNoti()
{
    EngineExts::SafeSetActive(m_uiComplete, false);
}

void AchievementManager::RefreshCompleteNotiTime()
{
    m_startTime = Clock::Time();
}

// --- Nothing calls these yet ---

std::shared_ptr<AchievementGroupData> AchievementManager::GetGroupDataByOrder(int32_t order) const
{
    for (const auto& category : CategoryDataList)
        if (auto group = category->GetGroupDataByOrder(order))
            return group;
    return nullptr;
}

std::vector<std::shared_ptr<AchievementData>> AchievementManager::GetCompleteData() const
{
    std::vector<std::shared_ptr<AchievementData>> complete;
    for (const auto& category : CategoryDataList)
        std::ranges::move(category->GetCompleteData(), std::back_inserter(complete));
    return complete;
}
