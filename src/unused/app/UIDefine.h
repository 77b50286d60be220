#pragma once
#include <cstdint>

// Constants of the interface that belong to no single screen.
struct UIDefine {
    // The fighter grade that has a lit frame.
    static constexpr int32_t CharacterFrameLightGrade = 5;
};
