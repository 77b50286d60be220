#pragma once
// Nothing uses these records yet. Those in use are in data/messages/CommonRecords.h.
#include "core/math/Decimal.h"
#include "engine/base/Fields.h"

namespace TAV::Vyr::Api::Protocol {
// The times of a schedule.
struct OperateScheduleData {
    std::vector<int32_t> SubGroup;
    int32_t OffOnSched = 0;
    std::vector<int32_t> Weekly;
    std::vector<int32_t> Hourly;
    int64_t StartTs = 0, EndTs = 0; // s since 1970
    int32_t Offset = 0;
    int64_t estimatedTime = 0; // s
    FIELDS(OperateScheduleData, (1, SubGroup), (2, OffOnSched), (3, Weekly), (4, Hourly), (5, StartTs), (6, EndTs),
           (7, Offset), estimatedTime)
};

// When a banner, event, gacha or dungeon is open.
struct OperateSchedule {
    int32_t Version = 0, Category = 0, SubCategory = 0, Index = 0;
    std::optional<OperateScheduleData> Detail;
    std::string Custom;
    std::vector<int32_t> TagList;
    FIELDS(OperateSchedule, (1, Version), (2, Category), (3, SubCategory), (4, Index), (5, Detail), (6, Custom),
           (7, TagList))
};

// A battle card that a player has.
struct BattleCard {
    int64_t BattleCardNo = 0;
    int32_t BattleCardIndex = 0, Grade = 0, Status = 0, Exp = 0;
    bool Lock = false, LikeFlag = false;
    int32_t SkillIndex = 0, SkillLevel = 0, PassiveIndex1 = 0, PassiveLevel1 = 0, PassiveIndex2 = 0, PassiveLevel2 = 0;
    int32_t PassiveIndex3 = 0, PassiveLevel3 = 0;
    int64_t CreateTime = 0;
    std::string Stat;
    int32_t StackFlag = 0, Qty = 0, SkillExp = 0, awaken = 0, awakeBuffIndex = 0, awakeBuffLevel = 0;

    int32_t GetSkillLevel() const { return 1; }

    FIELDS(BattleCard, BattleCardNo, BattleCardIndex, Grade, Status, Exp, Lock, LikeFlag, SkillIndex, SkillLevel,
           PassiveIndex1, PassiveLevel1, PassiveIndex2, PassiveLevel2, PassiveIndex3, PassiveLevel3, CreateTime, Stat,
           StackFlag, Qty, SkillExp, awaken, awakeBuffIndex, awakeBuffLevel)
};
} // namespace TAV::Vyr::Api::Protocol

// A raised stat of the account.
struct AccountStat {
    int32_t StatSpot = 0, StatLevel = 0;
    FIELDS(AccountStat, StatSpot, StatLevel)
};

// When a gacha gives more.
struct GachaRateUpEvent {
    int32_t gachaRateUpEventNo = 0, gachaMainIndex = 0;
    int64_t startDateTime = 0, endDateTime = 0; // s since 1970
    int32_t openFlag = 0;
    FIELDS(GachaRateUpEvent, gachaRateUpEventNo, gachaMainIndex, startDateTime, endDateTime, openFlag)
};

// How much more a gacha gives of a grade.
struct GachaRateUpEventGroup {
    int32_t gachaRateUpEventNo = 0, grade = 0, frameGrade = 0;
    std::string rate;

    // The rate as a share of 1. A text that is no number gives 0.
    core::Decimal Ratio() const { return core::Decimal::Parse(rate).value_or(0) / 100; }

    FIELDS(GachaRateUpEventGroup, gachaRateUpEventNo, grade, frameGrade, rate)
};

// How much more a gacha gives of one thing.
struct GachaRateUpEventIndividual {
    int32_t gachaRateUpEventNo = 0, gachaNormalGoodsGroupIndex = 0;
    std::string rate;

    // The rate in percent. A text that is no number gives 0.
    core::Decimal RateValue() const { return core::Decimal::Parse(rate).value_or(0); }

    FIELDS(GachaRateUpEventIndividual, gachaRateUpEventNo, gachaNormalGoodsGroupIndex, rate)
};

// When and how a gacha gives more.
struct GachaRateUpSchedule {
    std::optional<GachaRateUpEvent> gachaRateUpEvent;
    std::vector<GachaRateUpEventGroup> gachaRateUpEventGroupList;
    std::vector<GachaRateUpEventIndividual> gachaRateUpEventIndividualList;
    FIELDS(GachaRateUpSchedule, gachaRateUpEvent, gachaRateUpEventGroupList, gachaRateUpEventIndividualList)
};
