#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A buff: whom it meets, when it begins, and what it changes. Nothing reads these rows yet.
struct BuffProto {
    int32_t buffIndex = 0;
    std::string buffIndexString;
    std::string buffNameTag;
    int32_t targetSkillType = 0;
    std::string targetSkillIndexString;
    int32_t targetCharacterTermType = 0;
    std::string targetCharacterTerm;
    int32_t buffConditionTerm = 0;
    std::string buffVitalizationTermTarget;
    int32_t buffVitalizationTermTargetType = 0;
    std::string buffVitalizationTermTargetTypeString;
    int32_t buffVitalizationTerm = 0;
    int32_t buffVaitalizationTermType = 0;
    std::string buffVitalizationTermValue;
    int32_t endBuffConditionTerm = 0;
    std::string endBuffVitalizationTermTarget;
    int32_t endBuffVitalizationTermTargetType = 0;
    int32_t endBuffVitalizationTerm = 0;
    int32_t endBuffVaitalizationTermType = 0;
    std::string endBuffVitalizationTermValue;
    int32_t buffInfoMainType = 0;
    std::string buffInfoSubType;
    int32_t buffInfoGroup = 0;
    int32_t bufftargetSkillType = 0;
    std::string bufftargetSkillTypeString;
    int32_t buffMaxLevel = 0;
    float buffPowerBase = 0;
    float buffPowerPerLv = 0;
    float buffPowerMax = 0;
    float addBuffPowerPower = 0;
    float addBuffPowerPerLv = 0;
    float addBuffPowerMax = 0;
    float cooldownTime = 0;
    int32_t buffTimeType = 0;
    float buffTimeBase = 0;
    float buffTimePerLv = 0;
    float buffTimeTick = 0;
    float buffRangeBase = 0;
    float buffRangePerLv = 0;
    int32_t attachRateBase = 0;
    int32_t attachRatePerLv = 0;
    std::string target;
    int32_t buffSetTiming = 0;
    float cooldownTimeBase = 0;
    float cooldownTimePerLv = 0;
    int32_t buffEffectType = 0;
    int32_t overlapType = 0;
    int32_t maxStackCount = 0;
    int32_t followBuffType = 0;
    std::string followBuffIndexString;
    std::string thumbnailSmall;
    std::string buffTemplateStart;
    std::string buffTemplateLoop;
    std::string buffTemplateEnd;
    std::string buffTemplateBreak;
    std::string buffTemplateHit;
    std::string buffTemplateDamage;
    std::string buffTemplateDamageShaderDuration;
    int32_t buffTemplateHitOrder = 0;
    std::string buffIcon;
    int32_t buffFontType = 0;
    std::string buffFontTag;
    std::string buffDescriptionTag;
    std::string bufftargetBuffIndex;
    std::string passiveBuffIcon;
    int32_t buffTriggerTargetType = 0;
    std::string buffTriggerTargetString;
    int32_t unused = 0;

    FIELDS(BuffProto, (2, buffIndex), (3, buffIndexString), (4, buffNameTag), (5, targetSkillType),
           (6, targetSkillIndexString), (7, targetCharacterTermType), (8, targetCharacterTerm), (9, buffConditionTerm),
           (10, buffVitalizationTermTarget), (11, buffVitalizationTermTargetType),
           (12, buffVitalizationTermTargetTypeString), (13, buffVitalizationTerm), (14, buffVaitalizationTermType),
           (15, buffVitalizationTermValue), (16, endBuffConditionTerm), (17, endBuffVitalizationTermTarget),
           (18, endBuffVitalizationTermTargetType), (20, endBuffVitalizationTerm), (21, endBuffVaitalizationTermType),
           (22, endBuffVitalizationTermValue), (23, buffInfoMainType), (24, buffInfoSubType), (25, buffInfoGroup),
           (26, bufftargetSkillType), (27, bufftargetSkillTypeString), (28, buffMaxLevel), (29, buffPowerBase),
           (30, buffPowerPerLv), (31, buffPowerMax), (37, addBuffPowerPower), (38, addBuffPowerPerLv),
           (39, addBuffPowerMax), (40, cooldownTime), (41, buffTimeType), (42, buffTimeBase), (43, buffTimePerLv),
           (44, buffTimeTick), (45, buffRangeBase), (46, buffRangePerLv), (47, attachRateBase), (48, attachRatePerLv),
           (50, target), (51, buffSetTiming), (53, cooldownTimeBase), (54, cooldownTimePerLv), (58, buffEffectType),
           (59, overlapType), (60, maxStackCount), (61, followBuffType), (62, followBuffIndexString),
           (64, thumbnailSmall), (65, buffTemplateStart), (66, buffTemplateLoop), (67, buffTemplateEnd),
           (68, buffTemplateBreak), (69, buffTemplateHit), (70, buffTemplateDamage),
           (71, buffTemplateDamageShaderDuration), (72, buffTemplateHitOrder), (73, buffIcon), (74, buffFontType),
           (75, buffFontTag), (76, buffDescriptionTag), (77, bufftargetBuffIndex), (79, passiveBuffIcon),
           (80, buffTriggerTargetType), (81, buffTriggerTargetString), (82, unused))
};
} // namespace TAV::Table::Protocol
