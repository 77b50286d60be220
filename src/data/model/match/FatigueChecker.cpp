#include "data/model/match/FatigueChecker.h"

#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/battle/ModeTable.h"
#include "economy/fighters/CharacterCardManager.h"

FatigueChecker::FatigueChecker(int32_t modeIndex) : m_totalValue(MyInfo::Account()->UseTotalFatigue())
{
    CurrentValue = m_totalValue;
    if (const ModeProto* mode = TableData::ModeTable::Find(modeIndex))
        CheckValue = mode->costFatiguePoints;
}

void FatigueChecker::UpdateFatigueValue(std::span<const std::shared_ptr<CharacterData::Character>> chosen)
{
    CurrentValue = m_totalValue;
    for (const auto& slot : chosen) {
        // A slot may hold a copy of a card, and only the account's own card knows the fatigue.
        const auto card = slot ? MyInfo::CharacterCardManager()->GetCharacterCard(slot->CharacterCardIndex()) : nullptr;
        if (card && card->FatigueData)
            CurrentValue -= CalculateChangeValue(card->FatigueData->TotalValue());
    }
}
