#pragma once
#include "core/ids.h"
#include "data/tables/texts/StringTable.h"

namespace TAV::Table::Protocol {
// A game mode: who may enter, what it costs, and what it gives. Nothing reads modeCategory, entryUserCount,
// usableSameFighter, gameinfoModeTable, costFatigueType and rateFM.
struct ModeProto {
    int32_t modeIndex = 0;
    int32_t unused = 0;
    int32_t modeCategory = 0;
    ModeType modeType{};
    int32_t entryUserCount = 0;
    std::string modeNameTag;
    std::string modeDescTag;
    std::string modeThumbnail;
    int32_t needAP = 0;
    int32_t winRewardGroup = 0;
    int32_t loseRewardGroup = 0;
    int32_t usableSameFighter = 0;
    std::string gameinfoModeTable;
    int32_t rankEXPWin = 0;
    int32_t rankEXPLose = 0;
    int32_t mysteryBoxMagnification = 0;
    int32_t fightMoneyMagnification = 0;
    int32_t masteryRewardWin = 0;
    int32_t masteryRewardLose = 0;
    int32_t costFatiguePoints = 0;
    int32_t costFatigueType = 0;
    int32_t fatigueCheckCount = 0;
    int32_t modeSubType = 0;
    int32_t rateFM = 0;
    int32_t contentsUnlockIndex = 0;
    std::string modeSelectNameTag;

    int32_t index() const { return modeIndex; }

    const std::string& ModeName() const { return TableData::StringTable::ByTag(modeNameTag); }

    // The name under which the mode is offered.
    const std::string& Name() const { return TableData::StringTable::ByTag(modeSelectNameTag); }

    const std::string& Desc() const { return TableData::StringTable::ByTag(modeDescTag); }

    // Nothing calls this yet.
    int32_t TotalCostFatigueValue() const { return costFatiguePoints * fatigueCheckCount; }

    bool IsChangeFighterAtNextRound() const { return modeSubType == 1; }

    FIELDS(ModeProto, (2, modeIndex), (3, unused), (4, modeCategory), (5, modeType), (6, entryUserCount),
           (7, modeNameTag), (8, modeDescTag), (9, modeThumbnail), (10, needAP), (11, winRewardGroup),
           (12, loseRewardGroup), (13, usableSameFighter), (14, gameinfoModeTable), (15, rankEXPWin), (16, rankEXPLose),
           (17, mysteryBoxMagnification), (18, fightMoneyMagnification), (19, masteryRewardWin),
           (20, masteryRewardLose), (21, costFatiguePoints), (22, costFatigueType), (23, fatigueCheckCount),
           (24, modeSubType), (25, rateFM), (26, contentsUnlockIndex), (27, modeSelectNameTag))
};
} // namespace TAV::Table::Protocol
