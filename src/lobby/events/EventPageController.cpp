#include "lobby/events/EventPageController.h"

#include "lobby/events/UIPopup_EventPage.h"

void EventPageController::Open(Then<> updateData, EventPageType type, int32_t eventIndex)
{
    OpenPopup(&UIPopup_EventPage::Begin, std::move(updateData), type, eventIndex);
}
