#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A box that takes its time to open.
struct MysteryBoxProto {
    int32_t mysteryBoxIndex = 0;
    int32_t unused = 0;
    ControllerGradeType boxGrade{};
    std::string boxGradeName;
    std::string boxThumbnail;
    int32_t rewardGroup = 0;
    int32_t unlockNeedTimeMinute = 0;
    int32_t unlockForceCompleteCurrencyIndex = 0;
    float unlockForceCompleteCurrencyValue = 0; // for each minute that is left
    int32_t unlockForceProgressCurrencyIndex = 0;
    float unlockForceProgressCurrencyValue = 0; // the price of unlocking it beside another box

    int32_t index() const { return mysteryBoxIndex; }

    bool Used() const { return unused == 0; }

    std::string Name() const;

    FIELDS(MysteryBoxProto, (2, mysteryBoxIndex), (3, unused), (4, boxGrade), (5, boxGradeName), (6, boxThumbnail),
           (7, rewardGroup), (8, unlockNeedTimeMinute), (9, unlockForceCompleteCurrencyIndex),
           (10, unlockForceCompleteCurrencyValue), (11, unlockForceProgressCurrencyIndex),
           (12, unlockForceProgressCurrencyValue))
};
} // namespace TAV::Table::Protocol
