#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A grade of controllers: when its sockets can be opened, and at what price. Nothing reads bonusEnergyValue and the
// rates of twins.
struct ControllerGradeProto {
    int32_t controllerGradeIndex = 0;
    int32_t unused = 0;
    ControllerGradeType controllerGrade{};
    std::string gradeName;
    int32_t socket01OpenLv = 0;
    int32_t socket01OpenCurrencyIndex = 0;
    int32_t socket01OpenCurrencyValue = 0;
    int32_t socket02OpenLv = 0;
    int32_t socket02OpenCurrencyIndex = 0;
    int32_t socket02OpenCurrencyValue = 0;
    int32_t socket03OpenLv = 0;
    int32_t socket03OpenCurrencyIndex = 0;
    int32_t socket03OpenCurrencyValue = 0;
    int32_t socket04OpenLv = 0;
    int32_t socket04OpenCurrencyIndex = 0;
    int32_t socket04OpenCurrencyValue = 0;
    int32_t stat01Min = 0;
    int32_t stat01Max = 0;
    int32_t stat02Min = 0;
    int32_t stat02Max = 0;
    int32_t stat03Min = 0;
    int32_t stat03Max = 0;
    int32_t stat04Min = 0;
    int32_t stat04Max = 0;
    int32_t bonusEnergyValue = 0;
    int32_t mintingCoolTimeMinute = 0;
    int32_t twinMintingBaseRate = 0;
    int32_t twinMintingAddRatePerCount = 0;

    int32_t index() const { return controllerGradeIndex; }

    bool Used() const { return unused == 0; }

    std::string Name() const;

    // The three arrays list the sockets 1 to 4.
    std::array<int32_t, 4> socketOpenLevel() const;

    std::array<int32_t, 4> socketOpenCurrencyIndex() const;
    std::array<int32_t, 4> socketOpenCurrencyValue() const;

    FIELDS(ControllerGradeProto, (2, controllerGradeIndex), (3, unused), (4, controllerGrade), (5, gradeName),
           (10, socket01OpenLv), (11, socket01OpenCurrencyIndex), (12, socket01OpenCurrencyValue), (13, socket02OpenLv),
           (14, socket02OpenCurrencyIndex), (15, socket02OpenCurrencyValue), (16, socket03OpenLv),
           (17, socket03OpenCurrencyIndex), (18, socket03OpenCurrencyValue), (19, socket04OpenLv),
           (20, socket04OpenCurrencyIndex), (21, socket04OpenCurrencyValue), (22, stat01Min), (23, stat01Max),
           (24, stat02Min), (25, stat02Max), (26, stat03Min), (27, stat03Max), (28, stat04Min), (29, stat04Max),
           (30, bonusEnergyValue), (31, mintingCoolTimeMinute), (32, twinMintingBaseRate),
           (33, twinMintingAddRatePerCount))
};
} // namespace TAV::Table::Protocol
