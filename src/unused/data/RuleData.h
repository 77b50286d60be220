#pragma once
#include "core/ids.h"
#include "data/model/fighters/Cards.h"

#include <string>

namespace GameData::ContentsRule {
// Pairs the limits of an entry rule with the values of one fighter. Every setter does nothing for a null card.
struct RuleData {
    using Card = CharacterData::Character;

    void SetCharacterTypeData(const Card* card, ::RuleCharacterType ruleCharacterType);
    void SetCostData(const Card* card, int32_t ruleCostMin, int32_t ruleCostMax);
    void SetYearData(const Card* card, std::string ruleSeries);
    void SetAttributeData(const Card* card, std::string ruleAttribute);
    void SetAwakenLevel(const Card* card, int32_t awakenLevel);

    // Sets all parts but RuleSynastry, which no check reads.
    void SetRuleDataAll(const Card* card, ::RuleCharacterType ruleCharacterType, int32_t ruleCostMin,
                        int32_t ruleCostMax, std::string ruleSeries, std::string ruleAttribute,
                        int32_t ruleAwakenLevel);

    ::RuleCharacterType RuleCharacterType{};
    int32_t RuleCostMin = 0;
    int32_t RuleCostMax = 0;
    std::string RuleSeries;
    std::string RuleAttribute;
    std::string RuleSynastry;
    int32_t RuleAwakenLevel = 0;

    int32_t TargetCost = 0;
    CharacterType TargetCharacterType{};
    int32_t TargetSeries = 0;
    CharacterYearCategory TargetSeriesCategory{};
    std::string TargetAttribute;

    // These tell which parts of the rule apply.
    bool CheckRuleCharacterType = false;
    bool CheckRuleCost = false;
    bool CheckRuleSeries = false;
    bool CheckRuleAttribute = false;
};
} // namespace GameData::ContentsRule
