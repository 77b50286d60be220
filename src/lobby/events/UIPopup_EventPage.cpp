#include "lobby/events/UIPopup_EventPage.h"

#include "app/popups/Notice.h"
#include "core/ids/lobby.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/achievements/UIPage_EventAchievement.h"
#include "lobby/achievements/UIPage_EventMasteryAchievement.h"
#include "lobby/attendance/UIPage_Attendance.h"
#include "lobby/events/EventMasteryAchievementManager.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/events/EventWidgets.h"
#include "lobby/pass/UIPage_BattlePass.h"

#include <algorithm>

REGISTER(UIUnit_EventPageTab);
REGISTER(UIPopup_EventPage, "P_EventPage_canvas");

void UIUnit_EventPageTab::UpdateContent(const EventPageTabData& tab)
{
    m_txtTabName1->text = tab.Name;
    m_txtTabName2->text = tab.Name;
    m_objSelect->SetActive(tab.IsSelect);
    m_unitNewMark->SetType({tab.NewMarkType}, tab.EventIndex);
    m_objRemainTime->SetActive(!tab.IsHideTabRemainTime);
    if (!tab.IsHideTabRemainTime)
        EventWidgets::CountDown(m_txtRemainTime, tab.CloseTime);
}

void UIPopup_EventPage::Begin(Then<> updateData, EventPageType type, int32_t eventIndex)
{
    onUpdateData = std::move(updateData);
    SetTabList(type, eventIndex);
}

void UIPopup_EventPage::SetTabList(EventPageType type, int32_t eventIndex)
{
    m_tabList = EventPageManager::Instance()->EventData;
    if (m_tabList.empty()) {
        m_unitScrollView->SetContents<UIUnit_EventPageTab>(m_tabList);
        m_objRemainTime->SetActive(false);
        return HidePages();
    }
    const auto wanted = std::ranges::find_if(m_tabList, [&](const EventPageTabData& tab) {
        return tab.Type == type && (eventIndex == 0 || tab.EventIndex == eventIndex);
    });
    SetData(wanted == m_tabList.end() ? m_tabList.front().Index : wanted->Index);
}

void UIPopup_EventPage::OnClickTab(int32_t entry)
{
    if (entry < std::ssize(m_tabList))
        SetData(m_tabList[entry].Index);
}

void UIPopup_EventPage::SetData(int32_t index)
{
    const auto found = std::ranges::find(m_tabList, index, &EventPageTabData::Index);
    if (found == m_tabList.end())
        return HidePages();
    const EventPageTabData tab = *found;
    if (!tab.IsHidePageRemainTime && DateTimeExts::IsTimePassed(tab.CloseTime)) {
        RefreshEventPage();
        return Notice("System.Corvane.Event.Common.Desc.AlreadyEnd.Name");
    }
    SelectTab(index);
    HidePages();
    ShowEvent(tab);
    SetRemainTime(tab);
}

void UIPopup_EventPage::SelectTab(int32_t index)
{
    for (EventPageTabData& tab : m_tabList)
        tab.IsSelect = tab.Index == index;
    m_unitScrollView->SetContents<UIUnit_EventPageTab>(m_tabList);
}

void UIPopup_EventPage::HidePages()
{
    for (const Ref<SceneObject>& page : m_pages)
        if (page)
            page->SetActive(false);
}

template <class Page>
Page* UIPopup_EventPage::ShowPage(EventPageType type)
{
    const size_t position = static_cast<size_t>(type) - 1;
    if (!m_pages[position] && m_objEventPage[position])
        m_pages[position] = Instantiate(m_objEventPage[position], m_rootPage->transform);
    const Ref<Page> page = m_pages[position] ? m_pages[position]->Get<Page>() : Ref<Page>();
    if (!page)
        return nullptr;
    page->SetCallback({this, [this] { RefreshEventPage(); }});
    page->SetActive(true);
    return page;
}

void UIPopup_EventPage::ShowEvent(const EventPageTabData& tab)
{
    switch (tab.Type) {
    case EventPageType::BattlePass:
        if (auto* page = ShowPage<UIPage_BattlePass>(tab.Type))
            page->SetData(tab.EventIndex);
        break;
    case EventPageType::Attendance:
        if (auto* page = ShowPage<UIPage_Attendance>(tab.Type))
            page->SetData(tab.EventIndex);
        break;
    case EventPageType::EventAchievement:
        if (auto* page = ShowPage<UIPage_EventAchievement>(tab.Type))
            page->SetData(AchievementManager::Instance()->GetEventData(tab.EventIndex));
        break;
    case EventPageType::EventMasteryAchievement: ShowMasteryEventWhenKnown(tab); break;
    default: break;
    }
}

void UIPopup_EventPage::ShowMasteryEventWhenKnown(const EventPageTabData& tab)
{
    const auto known = [this, tab] {
        // The player may have chosen another tab meanwhile, or closed the popup.
        const auto selected = std::ranges::find(m_tabList, true, &EventPageTabData::IsSelect);
        if (selected == m_tabList.end() || selected->Index != tab.Index || !isActive())
            return;
        if (auto* page = ShowPage<UIPage_EventMasteryAchievement>(tab.Type))
            page->SetData(EventMasteryAchievementManager::Instance()->GetData(tab.EventIndex));
    };
    EventMasteryAchievementManager::Instance()->SendEventInfo(tab.EventIndex, {this, known});
}

void UIPopup_EventPage::SetRemainTime(const EventPageTabData& tab)
{
    m_objRemainTime->SetActive(!tab.IsHidePageRemainTime);
    if (!tab.IsHidePageRemainTime)
        EventWidgets::CountDown(m_txtRemainTime, tab.CloseTime);
}

void UIPopup_EventPage::RefreshEventPage()
{
    EventPageManager& events = *EventPageManager::Instance();
    events.CheckEventTable();
    if (events.IsOpenEventPage())
        SetTabList(EventPageType::None, 0);
    else
        OnClickClose();
}

void UIPopup_EventPage::OnClickClose()
{
    const Then<> updateData = std::exchange(onUpdateData, {});
    Close();
    updateData();
}
