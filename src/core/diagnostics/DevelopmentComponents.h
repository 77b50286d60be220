#pragma once
#include "core/diagnostics/AuthoringAttributes.h"
#include "core/ids/core.h"
#include "engine/scene/Component.h"

#include <unordered_map>

// Components for developers' test scenes. No scene of the game has them.

// Shows every kind of info box in an authoring tool.
class InfoBoxSample : public Component {
public:
    // The boxes of `infoBox1` to `infoBox8`, in that order.
    static constexpr InfoBoxAttribute InfoBoxes[] = {
        {"기본 인포 박스입니다."},
        {"인포 박스입니다. (아이콘 없음)", InfoBoxMessageType::None},
        {"인포 박스입니다. (인포 아이콘)", InfoBoxMessageType::Info},
        {"인포 박스입니다. (워닝 아이콘)", InfoBoxMessageType::Warning},
        {"인포 박스입니다. (에러 아이콘)", InfoBoxMessageType::Error},
        {.m_infoText = "인포 박스입니다. (프로퍼티 가림)", .m_hideProperty = true},
        {.m_infoText = "인포 박스입니다. (토글에 따라 표시)", .m_showCondition = "infoBox7"},
        {.m_infoText = "인포 박스입니다. (값이 짝수일경우에만 표시)", .m_showCondition = "IsValidate"},
    };

    bool IsValidate() const { return infoBox8 % 2 == 0; }

    int32_t infoBox1 = 0;
    int32_t infoBox2 = 0;
    int32_t infoBox3 = 0;
    int32_t infoBox4 = 0;
    int32_t infoBox5 = 0;
    int32_t infoBox6 = 0;
    bool infoBox7 = false;
    int32_t infoBox8 = 0;
    FIELDS_OF(InfoBoxSample, Component, infoBox1, infoBox2, infoBox3, infoBox4, infoBox5, infoBox6, infoBox7, infoBox8)
};

// Looks into a hash map in every frame, so that a profiler shows what that costs.
class UnitTest : public Component {
public:
    struct skey {
        int32_t a = 1;
    };

    void OnStarted() override { test = {{0, 1}, {1, 2}}; }

    void OnFrame() override { m_hasKey = test.contains(1); }

    std::unordered_map<int32_t, int32_t> test;
    skey k;
    FIELDS_OF(UnitTest, Component)

private:
    // Keeping the answer stops the compiler from removing the look-up.
    bool m_hasKey = false;
};
