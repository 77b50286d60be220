#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"
#include "data/tables/Fwd.h"

#include <string>

// A passive that a fighter's mastery unlocks and the player may equip.
class FighterMasteryPassiveData {
public:
    explicit FighterMasteryPassiveData(const MasteryPassiveGroupProto* tableData);

    void UpdateData(int32_t enchantMaxLevel, int32_t equipedPassive);

    void SetSelect(bool isSelect) { IsSelect = isSelect; }

    // Without a row these give an empty text, None or 0.
    int32_t Index() const;
    int32_t UnlockLevel() const;
    std::string Thumbnail() const;
    std::string Name() const;
    std::string Desc() const;
    FighterMasteryPassiveType Type() const;
    FighterMasteryStatApplyType ApplyType() const;

    bool ShowEquipedButton() const { return !IsLock && !IsEquiped; }

    const MasteryPassiveGroupProto* TableData = nullptr;
    bool IsLock = false;
    bool IsEquiped = false;
    bool IsSelect = false;

    // The bonus as a fraction.
    Fixed64 ApplyValue;

private:
    float m_displayValue = 0; // per cent
};
