#include "battle/entities/visuals/DrawLine.h"
#include "engine/graphics/Renderer.h"

#include <gtest/gtest.h>

TEST(DrawLine, GrowsHoldsAndThinsAway)
{
    SceneObject* object = SceneObject::Create("Line");
    const Renderer* drawn = object->Add<Renderer>();
    DrawLine* line = object->Add<DrawLine>();
    line->Origin = SceneObject::Create("From")->transform;
    Transform* to = SceneObject::Create("To")->transform;
    line->Destination = to;
    to->SetPosition({2, 0, 0});
    line->Init();
    const auto run = [&](int32_t frames) {
        for (; frames > 0; --frames)
            line->OnFrame();
    };

    run(25);
    EXPECT_NEAR(drawn->points[1].x, 1, 1e-4f);

    to->SetPosition({3, 0, 0});
    run(80);
    EXPECT_EQ(drawn->points[1].x, 3);

    DestroyNow(to->object);
    run(10);
    EXPECT_NEAR(drawn->endWidth, 0, 1e-5f);
    EXPECT_TRUE(object->IsActive());
    run(1);
    EXPECT_FALSE(object->IsActive());
}
