#pragma once
#include "core/ids.h"
#include "data/messages/ControllerRecords.h"
#include "data/model/equipment/SealableAsset.h"
#include "data/tables/Fwd.h"

namespace GameData {
// A jewel that the player owns. Values from a table row that is missing are 0 or empty.
class ControllerJewelData : public SealableAsset<ControllerJewel> {
public:
    ControllerJewelData() = default;
    explicit ControllerJewelData(const ControllerJewel& jewel);

    int32_t Index() const { return m_dbData.jewelIndex; }

    int32_t Level() const { return m_dbData.level; }

    // Returns the controller that the jewel sits in, or 0.
    int64_t ControllerAssetId() const { return m_dbData.controllerAssetId; }

    std::string Name() const;
    bool IsMaxLevel() const;
    JewelType GetJewelType() const;
    int32_t GetJewelLevelIndex() const;
    ControllerItemStatType GetStatType() const;
    std::string GetThumbnailPath() const;

    // A jewel adds a flat amount, and a fraction of the controller's base stat.
    int32_t GetJewelAddStat() const;
    float GetJewelAddRateStat() const;

    void SetSelect(bool flag) { IsSelect = flag; }

    void SetDim(bool flag) { IsDim = flag; }

    // Clears what a list has set: the callback and the two flags.
    void Init();

    bool IsSelect = false;
    bool IsDim = false;

private:
    const JewelProto* m_jewelTable = nullptr;
    const JewelLevelProto* m_levelTable = nullptr;
};
} // namespace GameData
