#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What must be reached before a part of the game opens. Nothing reads visibleType.
struct ContentsUnlockProto {
    int32_t contentsUnlockIndex = 0;
    int32_t unused = 0;
    int32_t unlockType = 0;  // 1 = account mastery level, 2 = achievement
    int32_t unlockValue = 0; // the level, or the achievement's index
    std::string unlockStringTypeShort;
    std::string unlockStringTypeLong;
    int32_t visibleType = 0;

    int32_t index() const { return contentsUnlockIndex; }

    // The values of `unlockType`.
    static constexpr int32_t ByMasteryLevel = 1;
    static constexpr int32_t ByAchievement = 2;

    // Nothing calls this yet.
    int32_t UnlockConditionType() const { return unlockType; }

    // Whether the player meets the condition. One of an unknown type is never met.
    bool IsOpen() const;

    // These tell the player what the condition is, in full and in short.
    std::string UnlockSystemMsg() const;
    std::string UnlockShortMsg() const;

    FIELDS(ContentsUnlockProto, (2, contentsUnlockIndex), (3, unused), (4, unlockType), (5, unlockValue),
           (6, unlockStringTypeShort), (7, unlockStringTypeLong), (8, visibleType))
};
} // namespace TAV::Table::Protocol
