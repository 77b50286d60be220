#include "lobby/mastery/UIView_FighterMasteryBoard.h"

#include "core/ids/fighters.h"
#include "core/text/StringFormatter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/FighterMasteryStatData.h"
#include "data/model/mastery/FighterMasteryTierData.h"
#include "data/tables/battle/TierTable.h"

REGISTER(UIUnit_FighterMasteryBoard);
REGISTER(UIView_FighterMasteryBoard, "V_FighterMasteryBoard_canvas");

void UIUnit_FighterMasteryBoard::SetData(const FighterMasteryTierData* tier)
{
    for (size_t i = 0; i < m_unitStatSlots.size(); ++i) {
        const bool hasStat = tier && i < tier->StatDataList.size();
        m_unitStatSlots[i]->SetActive(hasStat);
        if (hasStat)
            m_unitStatSlots[i]->SetData(*tier->StatDataList[i]);
    }
}

void UIUnit_FighterMasteryBoard::SetSelect(FighterMasteryStatSlotType type)
{
    for (UIUnit_FighterMasteryStatSlot* slot : m_unitStatSlots)
        slot->SetSelect(type);
}

void UIView_FighterMasteryBoard::SetData(const FighterMasteryData& mastery, AccountTierGrade grade)
{
    MasteryCharacterIndex = mastery.CharacterData->CharacterCardIndex();
    m_unitBoard->SetData(mastery.GetTierData(grade).get());
    m_unitSelectTierGroup->SetData(mastery);
    m_unitSelectTierGroup->SetSelect(grade);

    const std::string gradeName = TableData::TierTable::GetGradeName(grade);
    m_txCurrentGrade->text = FormatTag("System.Mastery_StatBoradInfo02.Name", gradeName);
    m_txGradeNoti->text = FormatTag("System.Mastery_StatBoradInfo03.Name", gradeName);
    ShowGradeEffect(grade);
}

void UIView_FighterMasteryBoard::SetSelectSlot(const FighterMasteryData& mastery, const FighterMasteryStatData* stat)
{
    m_unitBoard->SetSelect(stat ? stat->StatType() : FighterMasteryStatSlotType::None);
    if (stat)
        m_unitEnchantInfo->SetData(mastery, *stat);
}

void UIView_FighterMasteryBoard::ShowGradeEffect(AccountTierGrade grade)
{
    for (int32_t i = 0; i < std::ssize(m_objGradeEffects); ++i)
        m_objGradeEffects[i]->SetActive(i + 1 == static_cast<int32_t>(grade));
}
