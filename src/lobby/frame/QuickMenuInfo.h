#pragma once
#include "core/ids/lobby.h"
#include "data/model/rewards/ShortCutData.h"

// A button of the quick menu, ready to be shown.
struct QuickMenuInfo {
    int32_t index = 0;
    std::string name;
    std::string spriteName;
    GameData::ShortCutData shortcutData;

    // The row of the contents-unlock table that must be open, or 0 for a button that is always open.
    int32_t contentsUnlock = 0;

    NewMarkUIType newMarkType = NewMarkUIType::None;
};
