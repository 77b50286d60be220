#include "data/model/equipment/ControllerItemData.h"

#include "data/tables/items/ControllerGradeTable.h"
#include "data/tables/items/ControllerLevelTable.h"
#include "data/tables/items/RepairCostRateTable.h"
#include "data/tables/system/ConfigTable.h"

namespace GameData {
ControllerItemData::ControllerItemData(const ControllerItem& item)
    : SealableAsset(item), Durability(item.durability),
      m_baseStat{item.efficience, item.luck, item.comfort, item.resilience},
      m_addStat{item.addEfficience, item.addLuck, item.addComfort, item.addResilience},
      m_gradeTable(TableData::ControllerGradeTable::GetControllerGrade(Grade())),
      m_levelTable(TableData::ControllerLevelTable::GetControllerLevel(Grade(), Level()))
{
    int32_t slot = 0;
    for (SocketData& socket : m_sockets) {
        socket = SocketData(++slot, item, 0);
        if (socket.HasStat())
            socket.m_baseStat = m_baseStat[socket.Type - 1];
    }
    SetJewelStat();
    SetTotalStat();
}

SocketData* ControllerItemData::GetSocketData(int32_t slot)
{
    const auto found = std::ranges::find(m_sockets, slot, &SocketData::SlotIndex);
    return found != m_sockets.end() ? &*found : nullptr;
}

bool ControllerItemData::IsEquipSocket() const
{
    return std::ranges::any_of(m_sockets, [](const SocketData& socket) { return socket.JewelAssetID != 0; });
}

float ControllerItemData::GetTotalStat(ControllerItemStatType type) const
{
    const auto position = static_cast<size_t>(type);
    return position < m_totalStat.size() ? m_totalStat[position] : 0;
}

void ControllerItemData::SetJewelStat()
{
    m_jewelStat = {};
    for (const SocketData& socket : m_sockets)
        if (socket.HasStat())
            m_jewelStat[socket.Type - 1] += socket.GetAddJewelStat();
}

void ControllerItemData::SetTotalStat()
{
    for (size_t i = 0; i < m_totalStat.size(); ++i)
        m_totalStat[i] = m_jewelStat[i] + static_cast<float>(int64_t{m_baseStat[i]} + m_addStat[i]);
}

std::string ControllerItemData::GetGradeName() const
{
    return m_gradeTable ? m_gradeTable->Name() : "";
}

int32_t ControllerItemData::GetMaxLevel() const
{
    return TableData::ControllerLevelTable::GetControllerMaxLevel(Grade());
}

int32_t ControllerItemData::GetLevelUpTimeMinute() const
{
    return m_levelTable ? m_levelTable->lvUpNeedTimeMinute : 0;
}

int32_t ControllerItemData::GetLevelUpCurrencyIndex() const
{
    return m_levelTable ? m_levelTable->lvUpCurrencyIndex : 0;
}

float ControllerItemData::GetLevelUpCurrencyValue() const
{
    return m_levelTable ? m_levelTable->lvUpCurrencyValue : 0;
}

int32_t ControllerItemData::GetLevelUpNowCurrencyIndex() const
{
    return m_levelTable ? m_levelTable->lvUpForceCompleteCurrencyIndex : 0;
}

float ControllerItemData::GetLevelUpNowCurrencyValue() const
{
    return m_levelTable ? m_levelTable->lvUpForceCompleteCurrencyValue : 0;
}

float ControllerItemData::GetRepairCurrencyRateValue() const
{
    return TableData::RepairCostRateTable::GetRepairCurrencyRate(Grade(), Level());
}

bool ControllerItemData::IsFullDurability() const
{
    return Durability >= TableData::ConfigTable::GetControllerItemDurabilityMax();
}

bool ControllerItemData::IsMaxMint() const
{
    return Mint() >= TableData::ConfigTable::GetControllerItemMintMaxCount();
}

bool ControllerItemData::IsMintableLevel() const
{
    return Level() >= TableData::ConfigTable::GetControllerItemMintableLevel();
}

bool ControllerItemData::IsMintMaterial() const
{
    return !IsMaxMint() && IsMintableLevel() && IsUnSealed && DateTimeExts::IsTimePassed(MintCoolTime());
}

void ControllerItemData::Init()
{
    onAction = nullptr;
    IsSelect = false;
    IsHideEquipUI = false;
    IsDim = false;
    IsMaterial = false;
}

// --- Nothing calls these yet ---

SocketData* ControllerItemData::GetSocketDataByJewelId(int64_t jewelAssetId)
{
    const auto found = std::ranges::find(m_sockets, jewelAssetId, &SocketData::JewelAssetID);
    return found != m_sockets.end() ? &*found : nullptr;
}
} // namespace GameData
