#pragma once
#include "core/ids.h"
#include "core/ids/goods.h"
#include "data/messages/ControllerRecords.h"
#include "data/model/equipment/SealableAsset.h"
#include "data/model/equipment/SocketData.h"
#include "data/tables/Fwd.h"

#include <array>

namespace GameData {
// A controller that the player owns, with its four stats and four jewel sockets. Values from a table row that is
// missing are 0 or empty.
class ControllerItemData : public SealableAsset<ControllerItem> {
public:
    // One value for each ControllerItemStatType.
    template <class T>
    using PerStat = std::array<T, static_cast<size_t>(ControllerItemStatType::Max)>;

    ControllerItemData() = default;

    // The jewels in the sockets count only if ControllerJewelManager knows them already.
    explicit ControllerItemData(const ControllerItem& item);

    ControllerGradeType Grade() const { return static_cast<ControllerGradeType>(m_dbData.grade); }

    int32_t Level() const { return m_dbData.level; }

    const std::string& ImagePath() const { return m_dbData.imageName; }

    // The points that the player has yet to put on a stat.
    int32_t StatPoint() const { return m_dbData.remainPoint; }

    int32_t Mint() const { return m_dbData.mint; }

    // The points of durability that repairs have restored so far, not the maximum.
    int32_t TotalDurability() const { return m_dbData.repairPoint; }

    bool IsEquip() const { return m_dbData.status == 1; }

    DateTime LevelUpTime() const { return DateTimeExts::ToDateTime(m_dbData.levelUpTime); }

    DateTime MintCoolTime() const { return DateTimeExts::ToDateTime(m_dbData.mintCoolTime); }

    DateTime FirstSealCoolTime() const { return DateTimeExts::ToDateTime(m_dbData.firstSealCoolTime); }

    const std::array<SocketData, 4>& GetSocketDatas() const { return m_sockets; }

    // Returns null when there is no such socket. Slots count from 1.
    SocketData* GetSocketData(int32_t slot);

    // Tells whether any socket holds a jewel.
    bool IsEquipSocket() const;

    const PerStat<int32_t>& GetBaseStat() const { return m_baseStat; }

    const PerStat<int32_t>& GetAddStat() const { return m_addStat; }

    const PerStat<float>& GetTotalStat() const { return m_totalStat; }

    float GetTotalStat(ControllerItemStatType type) const;

    // After a jewel has changed, call SetJewelStat and then SetTotalStat.
    void SetJewelStat();
    void SetTotalStat();

    std::string GetGradeName() const;
    int32_t GetMaxLevel() const;

    bool IsMaxLevel() const { return Level() >= GetMaxLevel(); }

    int32_t GetLevelUpTimeMinute() const;
    int32_t GetLevelUpCurrencyIndex() const;
    float GetLevelUpCurrencyValue() const;

    // These are the price of finishing a level-up at once.
    int32_t GetLevelUpNowCurrencyIndex() const;
    float GetLevelUpNowCurrencyValue() const;

    float GetRepairCurrencyRateValue() const;
    bool IsFullDurability() const;
    bool IsMaxMint() const;
    bool IsMintableLevel() const;

    // Tells whether the controller is listed as a partner for a mint. To take part, both sides need full durability as
    // well.
    bool IsMintMaterial() const;

    bool IsMintAble() const { return IsMintMaterial() && IsFullDurability(); }

    void SetDurability(int32_t value) { Durability = value; }

    void SetSelect(bool flag) { IsSelect = flag; }

    void SetDim(bool flag) { IsDim = flag; }

    void SetMaterial(bool flag) { IsMaterial = flag; }

    void SetHideEquipUI(bool flag) { IsHideEquipUI = flag; }

    // Clears what a list has set: the callback and the four flags.
    void Init();

    // Returns null when there is no such socket. Nothing calls this yet.
    SocketData* GetSocketDataByJewelId(int64_t jewelAssetId);

    bool IsSelect = false;
    bool IsHideEquipUI = false;
    bool IsDim = false;
    bool IsMaterial = false;
    int32_t Durability = 0;
    std::array<SocketData, 4> m_sockets;

private:
    PerStat<float> m_totalStat{};
    PerStat<int32_t> m_baseStat{};
    PerStat<int32_t> m_addStat{};
    PerStat<float> m_jewelStat{};
    const ControllerGradeProto* m_gradeTable = nullptr;
    const ControllerLevelProto* m_levelTable = nullptr;
};
} // namespace GameData
