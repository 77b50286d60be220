#pragma once

// An ability's state together with its number.
struct AbilityMementoData {
    int32_t ID = 0;
    bool IsActive = false;
    int32_t ActiveFrame = 0;
    int32_t LastActiveFrame = 0;
};
