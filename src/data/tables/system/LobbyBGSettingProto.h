#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A picture of the lobby and the order it stands in. Nothing reads these rows yet.
struct LobbyBGSettingProto {
    int32_t lobbyBGSettingIndex = 0;
    std::string bGThumbnail;
    std::string bGEffect;
    int32_t bGSortOrder = 0;
    int32_t bGThumbnailPosition = 0;
    std::string bGThumbnailVertical;
    int32_t bGThumbnailPositionVertical = 0;

    int32_t index() const { return lobbyBGSettingIndex; }

    FIELDS(LobbyBGSettingProto, (2, lobbyBGSettingIndex), (3, bGThumbnail), (4, bGEffect), (5, bGSortOrder),
           (6, bGThumbnailPosition), (7, bGThumbnailVertical), (8, bGThumbnailPositionVertical))
};
} // namespace TAV::Table::Protocol
