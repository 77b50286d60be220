#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "lobby/UIUnit_HelpButton.h"

// The base of the event popup's two pages of achievements: a banner over a list of rewards to claim.
class AchievementEventPage : public UIBase {
public:
    // `refreshPage` runs when the player tries to claim a reward of an event that has ended.
    void SetCallback(Then<> refreshPage) { onRefreshPage = std::move(refreshPage); }

protected:
    // A null event empties the banner.
    template <class EventData>
    void ShowBanner(const EventData* event)
    {
        if (event)
            ShowBanner(event->Name(), event->Desc(), event->TexturePath(), event->HelpIndex());
        else
            ShowBanner("", "", "", 0);
    }

    void ReportEventEnd();

    Child<ScrollGrid> m_unitScrollView;

private:
    void ShowBanner(std::string name, std::string description, std::string_view picture, int32_t helpIndex);

    Then<> onRefreshPage;

    Child<Text> m_txtName;
    Child<Text> m_txtDesc;
    Child<RawImage> m_rawTextureBG;
    Child<UIUnit_HelpButton> m_unitHelpButton;
    FIELDS_OF(AchievementEventPage, UIBase, m_unitScrollView, m_txtName, m_txtDesc, m_rawTextureBG, m_unitHelpButton)
};
