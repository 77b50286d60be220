#include "battle/ui/AnimationStateEnum.h"

#include <gtest/gtest.h>

TEST(AnimationStateEnum, TellsWhatAButtonDoes)
{
    const auto tells = [](int32_t state) {
        return static_cast<int32_t>(
            Ombrine::AnimationStateEnum::ToActorTelegram(static_cast<ids::Ombrine_AnimationState>(state)));
    };

    struct Case {
        int32_t first, last, message;
    };

    const Case cases[] = {
        {-1, 12, 2},  {13, 14, 11}, {15, 15, 27}, {16, 22, 11}, {23, 23, 9},  {24, 27, 2},  {28, 28, 16}, {29, 29, 2},
        {30, 30, 6},  {31, 54, 2},  {55, 60, 11}, {61, 65, 2},  {66, 66, 11}, {67, 72, 2},  {73, 73, 11}, {74, 74, 2},
        {75, 91, 11}, {92, 93, 2},  {94, 94, 11}, {95, 95, 2},  {96, 97, 11}, {98, 103, 2},
    };
    for (const Case& c : cases)
        for (int32_t state = c.first; state <= c.last; ++state)
            EXPECT_EQ(tells(state), c.message) << state;
}
