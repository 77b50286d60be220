#include "economy/controllers/UIPage_ControllerItemStat.h"

#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_ControllerItemStat);
REGISTER(UIPage_ControllerItemStat);

void UIUnit_ControllerItemStat::SetCallback(Then<int32_t> plus, Then<int32_t> minus)
{
    onStatPlus = std::move(plus);
    onStatMinus = std::move(minus);
}

void UIUnit_ControllerItemStat::SetData(int32_t type, float totalStat, bool isAddStat)
{
    m_statType = type;
    SetAddStat(isAddStat);
    m_txtName->text = Equipment::StatName(static_cast<ControllerItemStatType>(type));
    m_txtStat->text = FormatTag("System.Corvane.Controller.Common.Value.04.Name", totalStat);
}

void UIUnit_ControllerItemStat::SetStat(float maxSize, float baseStat, float addStat, float totalStat)
{
    const float length = m_rectBarSize->LaidOutSize().x;
    m_rectJewelStatBar->SetWidth(Equipment::Share(totalStat, maxSize) * length);
    m_rectPointStatBar->SetWidth(Equipment::Share(baseStat + addStat, maxSize) * length);
    m_rectBaseStatBar->SetWidth(Equipment::Share(baseStat, maxSize) * length);
}

void UIUnit_ControllerItemStat::SetAddStat(bool isAddStat)
{
    m_objStatButton->SetActive(isAddStat);
    m_objAddStatGroup->position.x = isAddStat ? 0 : AddStatPosition;
}

void UIPage_ControllerItemStat::SetCallBack(const Then<int32_t>& plus, const Then<int32_t>& minus)
{
    for (const auto& unit : m_unitStats)
        unit->SetCallback(plus, minus);
}

void UIPage_ControllerItemStat::SetData(const GameData::ControllerItemData& item, bool isAddStat,
                                        const ControllerItemAddStatModel::Points& pending)
{
    auto totals = item.GetTotalStat();
    for (size_t i = 0; i < totals.size(); ++i)
        totals[i] += static_cast<float>(pending[i]);
    const float largest = std::ranges::max(totals);
    for (size_t i = 0; i < std::min(totals.size(), m_unitStats.size()); ++i) {
        const float added = static_cast<float>(item.GetAddStat()[i]) + static_cast<float>(pending[i]);
        m_unitStats[i]->SetData(static_cast<int32_t>(i), totals[i], isAddStat);
        m_unitStats[i]->SetStat(largest, static_cast<float>(item.GetBaseStat()[i]), added, totals[i]);
    }
}
