#pragma once
#include <cstdint>

struct ControllerItem;

namespace GameData {
// One of the four jewel sockets of a controller.
struct SocketData {
    SocketData() = default;

    // `baseStat` is the controller's base value of the stat that the socket boosts.
    SocketData(int32_t slotIndex, const ControllerItem& item, int32_t baseStat);

    // Reads IsOpen, JewelAssetID, Grade and Type from the record again.
    void SetSocketData(const ControllerItem& item);

    // Returns what the socket's jewel adds to its stat, to one decimal place. 0 without a known jewel.
    float GetAddJewelStat() const;

    // False when the server sent a Type that names no stat.
    bool HasStat() const { return Type >= 1 && Type <= 4; }

    bool IsOpen = false;

    // True when the controller has reached UnlockLevel.
    bool IsOpenAble = false;

    int32_t UnlockLevel = 0;
    int32_t OpenCurrencyIndex = 0;
    int32_t OpenCurrencyValue = 0;
    int32_t SlotIndex = 0;    // 1 to 4
    int64_t JewelAssetID = 0; // 0 = no jewel
    int32_t Grade = 0;

    // The boosted stat: its ControllerItemStatType plus 1.
    int32_t Type = 0;

    int32_t m_baseStat = 0;
};
} // namespace GameData
