#include "engine/graphics/Renderer.h"
#include "engine/scene/World.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gtest/gtest.h>

static bool IsSeen(std::string_view edge)
{
    const Renderer* part = World::FindByName(edge)->FindBelow<Renderer>();
    return part->materials.front()->Get("_Opacity").x > 0.5f;
}

TEST(ArenaEdge, IsSeenBehindThePlayersFighter)
{
    ScriptedFight fight;
    for (const float x : {15.9f, 0.0f, -15.9f}) {
        SCOPED_TRACE(x);
        fight.Left().ResetPosition({x, 0, 0});
        fight.Right().ResetPosition({x * 0.9f, 0, 0});
        fight.Step();
        EXPECT_EQ(IsSeen("LeftEdge"), x > 0);
        EXPECT_EQ(IsSeen("RightEdge"), x < 0);
    }
}
