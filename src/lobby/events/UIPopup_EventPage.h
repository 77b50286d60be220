#pragma once
#include "app/ui/PopupBase.h"
#include "app/widgets/UIUnit_NewMark.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "lobby/events/EventPageTabData.h"

#include <array>

// The tab of one event.
class UIUnit_EventPageTab : public GridCell {
public:
    void UpdateContent(const EventPageTabData& tab);

private:
    // The name in the normal and in the selected look.
    Child<Text> m_txtTabName1;
    Child<Text> m_txtTabName2;

    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objRemainTime;
    Child<Text> m_txtRemainTime;
    Child<UIUnit_NewMark> m_unitNewMark;
    FIELDS_OF(UIUnit_EventPageTab, GridCell, m_txtTabName1, m_txtTabName2, m_objSelect, m_objRemainTime,
              m_txtRemainTime, m_unitNewMark)
};

// Gathers the running events: a list of tabs, and the page of the selected one.
class UIPopup_EventPage : public PopupBase {
public:
    // See EventPageController::Open.
    void Begin(Then<> updateData, EventPageType type, int32_t eventIndex);

    // Selects the tab with this Index. If its event has ended, the player is told and the tabs are listed anew.
    void SetData(int32_t index);

    // Drops the events that have ended and selects the first that is left. Closes the popup when there is none.
    void RefreshEventPage();

    void OnClickClose() override;

private:
    void SetTabList(EventPageType type, int32_t eventIndex);
    void OnClickTab(int32_t entry);
    void SelectTab(int32_t index);
    void HidePages();
    void ShowEvent(const EventPageTabData& tab);
    void ShowMasteryEventWhenKnown(const EventPageTabData& tab);
    void SetRemainTime(const EventPageTabData& tab);

    // Switches the page of that type on, and makes it first if it is new.
    template <class Page>
    Page* ShowPage(EventPageType type);

    Then<> onUpdateData;
    std::vector<EventPageTabData> m_tabList;

    // The templates of the pages and the pages made of them, in the order of EventPageType.
    std::array<Ref<SceneObject>, 4> m_objEventPage;
    std::array<Ref<SceneObject>, 4> m_pages;

    Child<ScrollGrid> m_unitScrollView;
    Child<SceneObject> m_rootPage;
    Child<SceneObject> m_objRemainTime;
    Child<Text> m_txtRemainTime;
    FIELDS_OF(UIPopup_EventPage, PopupBase, m_objEventPage, m_unitScrollView, m_rootPage, m_objRemainTime,
              m_txtRemainTime)
    METHODS(UIPopup_EventPage, (OnClickTab, m_unitScrollView))
};
