#include "unused/data/RuleData.h"

#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterProto.h"

namespace GameData::ContentsRule {
void RuleData::SetCharacterTypeData(const Card* card, ::RuleCharacterType ruleCharacterType)
{
    if (!card)
        return;
    RuleCharacterType = ruleCharacterType;
    TargetCharacterType = card->CharacterType;
    CheckRuleCharacterType = true;
}

void RuleData::SetCostData(const Card* card, int32_t ruleCostMin, int32_t ruleCostMax)
{
    if (!card)
        return;
    TargetCost = card->Cost();
    RuleCostMin = ruleCostMin;
    RuleCostMax = ruleCostMax;
    CheckRuleCost = true;
}

void RuleData::SetYearData(const Card* card, std::string ruleSeries)
{
    if (!card)
        return;
    const CharacterProto* row = card->CharacterTableData;
    TargetSeries = card->YearIndex();
    TargetSeriesCategory = row ? row->YearCategory() : CharacterYearCategory{};
    RuleSeries = std::move(ruleSeries);
    CheckRuleSeries = true;
}

void RuleData::SetAttributeData(const Card* card, std::string ruleAttribute)
{
    if (!card)
        return;
    const CharacterProto* row = card->CharacterTableData;
    TargetAttribute = row ? row->attributeDescription : "";
    RuleAttribute = std::move(ruleAttribute);
    CheckRuleAttribute = true;
}

void RuleData::SetAwakenLevel(const Card* card, int32_t awakenLevel)
{
    if (card)
        RuleAwakenLevel = awakenLevel;
}

void RuleData::SetRuleDataAll(const Card* card, ::RuleCharacterType ruleCharacterType, int32_t ruleCostMin,
                              int32_t ruleCostMax, std::string ruleSeries, std::string ruleAttribute,
                              int32_t ruleAwakenLevel)
{
    SetCharacterTypeData(card, ruleCharacterType);
    SetCostData(card, ruleCostMin, ruleCostMax);
    SetYearData(card, std::move(ruleSeries));
    SetAttributeData(card, std::move(ruleAttribute));
    SetAwakenLevel(card, ruleAwakenLevel);
}
} // namespace GameData::ContentsRule
