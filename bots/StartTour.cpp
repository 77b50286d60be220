#include "bots/StartTour.h"

#include "bots/Player.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/tables/events/GameEntryDisplayPopupTable.h"
#include "engine/scene/World.h"
#include "startup/UIView_Title.h"

namespace bots {
bool IsAtTitle()
{
    const Ref<UIView_Title> title = engine::World::Find<UIView_Title>();
    return title && title->CurrentStep() == UIView_Title::eTitleStep::TabToStart;
}

void PlayToTitle(Player& player)
{
    constexpr double Patience = 60;
    const auto isAsked = [] { return Player::IsOpen(eUIType::P_CheckDownloadBundle); };
    player.WaitUntil("the title or the download", [&] { return IsAtTitle() || isAsked(); }, Patience);
    if (isAsked())
        player.Tap("P_CheckDownloadBundle/m_btnOK");
    player.WaitUntil("the title", IsAtTitle, Patience);
}

// The day's events, and the notice that there is no place for another mystery box, would open over the lobby at a
// moment that the replies decide.
static void SkipEntryPopups()
{
    std::vector<GameEntryDisplayPopupProto> popups;
    for (const GameEntryDisplayPopupProto& popup : TableData::GameEntryDisplayPopupTable::Iter())
        if (popup.popupType != GameEntryPopupType::EventPopup && popup.popupType != GameEntryPopupType::MysteryBoxNoti)
            popups.push_back(popup);
    TableData::GameEntryDisplayPopupTable::SetRows(std::move(popups));
}

void EnterLobby(Player& player)
{
    SkipEntryPopups();
    player.Tap("V_Title_canvas/m_btnPage");
    player.WaitFor(SceneType::Lobby);
}
} // namespace bots
