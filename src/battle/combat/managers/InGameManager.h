#pragma once
#include "core/ids.h"

// Holds what the whole of a battle shares.
class InGameManager {
public:
    // The mode of the current battle, which picks the column of the mode settings.
    static inline ids::ModeType ModeType = ids::ModeType::None;
};
