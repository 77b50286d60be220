#pragma once
#include "core/ids.h"
#include "core/ids/goods.h"
#include "core/time/DateTime.h"
#include "data/tables/Fwd.h"

#include <string>

struct MysteryBox;

namespace TAV::C2S::Protocol {
class MysteryBox;
}

namespace GameData {
// A box that was won in a match and unlocks over time. A default-constructed one stands for a free slot. Values from a
// table row that is missing are 0 or empty.
class MysteryBoxData {
public:
    MysteryBoxData() = default;
    explicit MysteryBoxData(const ::MysteryBox& box);
    explicit MysteryBoxData(const TAV::C2S::Protocol::MysteryBox& box);

    // Sets State. An unlocked box is OpenNow, which means that it opens for a price, until OpenTime has passed.
    void CheckBoxState(bool isLock);

    std::string GetThumbnailPath() const;
    std::string GetGradeName() const;
    ControllerGradeType GetGrade() const;
    int32_t GetUnLockTimeMinute() const;

    // These are the price of unlocking the box beside another one.
    int32_t GetAddUnLockCurrencyIndex() const;
    float GetAddUnLockCurrencyValue() const;

    // These are the price of opening the box at once.
    int32_t GetOpenNowCurrencyIndex() const;
    float GetOpenNowCurrencyValue() const;

    bool IsEmpty = true;
    int32_t No = 0;
    int32_t Index = 0;
    MysteryBoxState State = MysteryBoxState::Lock;
    DateTime OpenTime;

private:
    const MysteryBoxProto* m_mysteryBoxTable = nullptr;
};
} // namespace GameData
