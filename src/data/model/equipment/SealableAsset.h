#pragma once
#include "core/time/DateTimeExts.h"

#include <functional>
#include <string>

namespace GameData {
// What controllers, their boxes and jewels have in common: each is a server record that can be sealed into the wallet
// as a token, and each is shown in lists. A default-constructed one is a placeholder that fills up a grid.
template <class Record>
class SealableAsset {
public:
    int64_t AssetID() const { return m_dbData.assetId; }

    const std::string& TokenID() const { return m_dbData.tokenId; }

    bool IsNew() const { return m_dbData.NotiFlag == 1; }

    DateTime SealingCoolTime() const { return DateTimeExts::ToDateTime(m_dbData.sealCoolTime); }

    // `coolTime` is the end of the cool-down, in milliseconds since 1970. After either call the asset is a token.
    void Seal(int64_t coolTime)
    {
        m_dbData.sealCoolTime = coolTime;
        IsUnSealed = false;
        IsNFT = true;
    }

    void UnSeal(int64_t coolTime)
    {
        Seal(coolTime);
        IsUnSealed = true;
    }

    // Nothing calls this yet.
    void SetAction(std::function<void(int64_t)> action) { onAction = std::move(action); }

    bool IsEmpty = true;
    bool IsUnSealed = false;
    bool IsNFT = false;
    Record m_dbData;

    // What a tap on the entry does with the asset id. No list runs this yet.
    std::function<void(int64_t)> onAction;

protected:
    SealableAsset() = default;

    explicit SealableAsset(const Record& record)
        : IsEmpty(false), IsUnSealed(record.SealFlag == 0), IsNFT(record.nftFlag == 1), m_dbData(record)
    {}
};
} // namespace GameData
