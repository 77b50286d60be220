#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A popup that greets the player in the lobby.
struct GameEntryDisplayPopupProto {
    int32_t gameEntryDisplayPopupIndex = 0;
    GameEntryPopupType popupType{};
    int32_t popupDisplay = 0; // 0 turns off a popup that comes once a day
    int32_t popupSorting = 0;
    int32_t unused = 0;
    int32_t popupDisplayType = 0; // 0 = once a day, else at every entry into the lobby

    int32_t index() const { return gameEntryDisplayPopupIndex; }

    bool PopupDisplay() const { return popupDisplay > 0; }

    bool IsOncePopup() const { return popupDisplayType == 0; }

    // Nothing calls this yet.
    int32_t PopupSortingOrder() const { return popupSorting; }

    FIELDS(GameEntryDisplayPopupProto, (2, gameEntryDisplayPopupIndex), (3, popupType), (4, popupDisplay),
           (5, popupSorting), (6, unused), (7, popupDisplayType))
};
} // namespace TAV::Table::Protocol
