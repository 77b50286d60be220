#include "data/model/equipment/SocketData.h"

#include "data/model/equipment/ControllerJewelData.h"
#include "data/tables/items/ControllerGradeTable.h"
#include "data/tables/items/ControllerSocketGradeTable.h"
#include "economy/jewels/ControllerJewelManager.h"

#include <cmath>

namespace GameData {
namespace {
// What a controller's record says about one socket.
struct SocketRecord {
    int64_t jewelAssetId = 0;
    int32_t lock = 0;
    int32_t grade = 0;
    int32_t type = 0;
};

SocketRecord ReadSocketRecord(const ControllerItem& item, int32_t slotIndex)
{
    switch (slotIndex) {
    case 1: return {item.socket01, item.socketLock01, item.socketGrade01, item.socketType01};
    case 2: return {item.socket02, item.socketLock02, item.socketGrade02, item.socketType02};
    case 3: return {item.socket03, item.socketLock03, item.socketGrade03, item.socketType03};
    case 4: return {item.socket04, item.socketLock04, item.socketGrade04, item.socketType04};
    default: return {};
    }
}
} // namespace

SocketData::SocketData(int32_t slotIndex, const ControllerItem& item, int32_t baseStat)
    : SlotIndex(slotIndex), m_baseStat(baseStat)
{
    SetSocketData(item);
    const auto* row = TableData::ControllerGradeTable::GetControllerGrade(static_cast<ControllerGradeType>(item.grade));
    if (!row || slotIndex < 1 || slotIndex > std::ssize(row->socketOpenLevel()))
        return;
    UnlockLevel = row->socketOpenLevel()[slotIndex - 1];
    OpenCurrencyIndex = row->socketOpenCurrencyIndex()[slotIndex - 1];
    OpenCurrencyValue = row->socketOpenCurrencyValue()[slotIndex - 1];
    IsOpenAble = item.level >= UnlockLevel;
}

void SocketData::SetSocketData(const ControllerItem& item)
{
    const SocketRecord record = ReadSocketRecord(item, SlotIndex);

    // The server sends a lock of 1 for a socket that is open.
    IsOpen = record.lock == 1;
    JewelAssetID = record.jewelAssetId;
    Grade = record.grade;
    Type = record.type;
}

float SocketData::GetAddJewelStat() const
{
    if (JewelAssetID == 0 || !HasStat())
        return 0;
    const auto jewel = ControllerJewelManager::Instance()->GetControllerJewelData(JewelAssetID);
    if (!jewel)
        return 0;
    const ControllerSocketGradeProto* grade = TableData::ControllerSocketGradeTable::GetSocketGrae(Grade);
    const float bonus = grade ? grade->AddBonusStatRate() : 0;
    const float sum = (bonus + 1) * static_cast<float>(jewel->GetJewelAddStat()) +
                      jewel->GetJewelAddRateStat() * static_cast<float>(m_baseStat);
    return static_cast<float>(std::nearbyint(sum * 10.0) / 10);
}
} // namespace GameData
