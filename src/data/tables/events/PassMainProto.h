#pragma once
#include "core/text/StringExts.h"
#include "core/time/DateTimeExts.h"
#include "data/tables/texts/StringTable.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A battle pass: its time, its missions and its rewards. Nothing reads accountType and isPersonalType.
struct PassMainProto {
    int32_t passMainIndex = 0;
    int32_t unused = 0;
    int32_t weeklyLimitedExp = 0;
    int32_t missionGroup = 0;
    int32_t passRewardGroup = 0;
    std::string passNameString;
    std::string backgroundImage;
    std::string passOpenTimeText;
    int64_t passOpenTime = 0; // ms since 1970
    std::string passCloseTimeText;
    int64_t passCloseTime = 0; // ms since 1970
    int32_t passUpgradeItem = 0;
    int32_t passExpItem = 0;
    int32_t purchaseUpgradeIndex = 0;
    std::string purchaseUpgradeBg;
    int32_t purchaseExpIndex = 0;
    int32_t accountType = 0;
    int32_t isPersonalType = 0;
    int32_t isPersonalPeriod = 0;
    int32_t passBenefitGroup = 0;
    std::string passNameSubString;
    std::string backgroundImagePosition;

    int32_t index() const { return passMainIndex; }

    const std::string& Name() const { return TableData::StringTable::ByTag(passNameString); }

    const std::string& SubName() const { return TableData::StringTable::ByTag(passNameSubString); }

    DateTime OpenTime() const { return DateTimeExts::ToDateTime(passOpenTime); }

    DateTime CloseTime() const { return DateTimeExts::ToDateTime(passCloseTime); }

    bool IsOpen() const { return DateTimeExts::IsInServerTime(OpenTime(), CloseTime()); }

    bool BgPositionUP() const { return StringExts::EqualsIgnoreCase(backgroundImagePosition, "UP"); }

    FIELDS(PassMainProto, (2, passMainIndex), (3, unused), (4, weeklyLimitedExp), (5, missionGroup),
           (6, passRewardGroup), (7, passNameString), (8, backgroundImage), (9, passOpenTimeText), (10, passOpenTime),
           (11, passCloseTimeText), (12, passCloseTime), (13, passUpgradeItem), (14, passExpItem),
           (15, purchaseUpgradeIndex), (16, purchaseUpgradeBg), (17, purchaseExpIndex), (18, accountType),
           (19, isPersonalType), (20, isPersonalPeriod), (21, passBenefitGroup), (22, passNameSubString),
           (23, backgroundImagePosition))
};
} // namespace TAV::Table::Protocol
