#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A stage. Nothing reads its music and its ambient sounds: a fight has the theme of a fighter.
struct ResourceMapProto {
    int32_t resourceMapIndex = 0;
    std::string resourceMapIndexString;
    std::string resourceMapScene;
    std::string resourceMapThumb;
    std::string stageBgm;
    int32_t enableAmb = 0;
    std::string ambSound;
    std::string ambSoundSub;
    int32_t stageBgmSkip = 0;
    int32_t triggerPositionX = 0;
    int32_t triggerPositionZ = 0;
    int32_t sortOrder = 0; // in practice, 0 = not there
    std::string resourceMapName;

    int32_t index() const { return resourceMapIndex; }

    // Nothing calls this yet.
    bool EnableAmb() const { return enableAmb > 0; }

    FIELDS(ResourceMapProto, (2, resourceMapIndex), (3, resourceMapIndexString), (4, resourceMapScene),
           (5, resourceMapThumb), (6, stageBgm), (7, enableAmb), (8, ambSound), (9, ambSoundSub), (10, stageBgmSkip),
           (11, triggerPositionX), (12, triggerPositionZ), (13, sortOrder), (14, resourceMapName))
};
} // namespace TAV::Table::Protocol
