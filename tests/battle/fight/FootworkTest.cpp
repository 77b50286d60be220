// Whether the fighters' feet stay where they stand, or slide over the ground.
#include "tests/battle/support/ScriptedFight.h"

#include <gtest/gtest.h>

namespace {
struct Walk {
    float metres = 0;

    // How far feet moved over the ground while they stood on it.
    float slid = 0;
};

// A foot stands where its height stays within a centimetre of the lowest.
float SlideOf(const std::vector<Vec3>& foot)
{
    const float ground = std::ranges::min(foot, {}, &Vec3::y).y + 0.01f;
    float slid = 0;
    for (size_t i = 1; i < foot.size(); ++i)
        if (foot[i - 1].y < ground && foot[i].y < ground)
            slid += std::abs(foot[i].x - foot[i - 1].x);
    return slid;
}

// The fighter at the larger x goes forward with a stick of 1, and back with -1.
Walk WalkFor(Fighter fighter, float stick)
{
    constexpr int32_t Frames = 72;

    ScriptedFight fight({.left = fighter});
    fight.Left().ResetPosition(fight.Right().position() + Vec3{stick > 0 ? 9.0f : 2.0f, 0, 0});
    for (int32_t frame = 0; frame < 12; ++frame)
        fight.Step({.left = {stick}});
    const float start = fight.Left().position().x;
    std::array<std::vector<Vec3>, 2> places;
    for (int32_t frame = 0; frame < Frames; ++frame) {
        fight.Step({.left = {stick}});
        places[0].push_back(fight.Left().transform->FindBelow("Bip001 L Foot")->Position());
        places[1].push_back(fight.Left().transform->FindBelow("Bip001 R Foot")->Position());
    }

    Walk walk{.metres = std::abs(fight.Left().position().x - start)};
    for (const std::vector<Vec3>& foot : places)
        walk.slid += SlideOf(foot);
    return walk;
}

TEST(Footwork, FeetStayWhereTheyStand)
{
    for (Fighter fighter : {Fighter::Ash, Fighter::Bolt, Fighter::Slate, Fighter::Wren, Fighter::Pike, Fighter::Moss}) {
        for (float stick : {1.0f, -1.0f}) {
            SCOPED_TRACE(fmt::format("fighter {}, stick {}", int32_t(fighter), stick));
            const Walk walk = WalkFor(fighter, stick);
            EXPECT_GT(walk.metres, 2);
            EXPECT_LT(walk.slid / walk.metres, 0.1f) << walk.slid << " of " << walk.metres;
        }
    }
}

TEST(Footwork, IsAsFastWithHalfTheStepsPerSecond)
{
    const auto metresPerSecond = [](int32_t steps) {
        ScriptedFight fight({.afterBinding = [=](NetCodeBase& service) { service.SetTargetFps(steps); }});
        const float start = fight.Left().position().x;
        for (int32_t frame = 0; frame < 60; ++frame)
            fight.Step({.left = {-1}});
        return std::abs(fight.Left().position().x - start);
    };
    EXPECT_NEAR(metresPerSecond(30), metresPerSecond(60), 0.1f);
}
} // namespace
