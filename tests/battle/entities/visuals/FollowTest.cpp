#include "../BareFighter.h"
#include "battle/combat/movement/CharacterMoveController.h"
#include "battle/entities/visuals/OverlayTransform.h"
#include "battle/entities/visuals/TransformFollow.h"

#include <gtest/gtest.h>

TEST(TransformFollow, GlidesAfterAFighter)
{
    struct Case {
        const char* what;
        bool hasFighter;
        Movement_Direction facing;
        bool isLocked;
        float moved;
    };

    const Case cases[] = {
        {"looks ahead", true, Movement_Direction::Left, false, 0.08f * 10},
        {"the other way", true, Movement_Direction::Right, false, 0.08f * 8},
        {"without a fighter", false, Movement_Direction::Left, false, 0},
        {"along other axes only", true, Movement_Direction::Left, true, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Character* fighter = MakeBareFighter();
        fighter->AddMovement<CharacterMoveController>();
        fighter->SetDirection(c.facing);
        TransformFollow* follow = SceneObject::Create("Follower")->Add<TransformFollow>();
        follow->transform->SetPosition({0, 2, 0});
        follow->m_lockAxisX = c.isLocked;
        if (c.hasFighter)
            follow->SetTarget(fighter);
        else
            follow->SetTarget(fighter->transform);
        fighter->transform->SetPosition({9, 0, 0});
        follow->OnLateFrame();
        EXPECT_NEAR(follow->transform->Position().x, c.moved, 1e-4f);
    }
}

TEST(OverlayTransform, LiesOnABoneOfItsFighter)
{
    Character* fighter = MakeBareFighter();
    fighter->transform->SetPosition({1, 0, 0});
    SceneObject::Create("hand", fighter->transform)->transform->SetLocalPosition({0, 1, 0});
    SceneObject::Create("hand")->transform->SetPosition({5, 5, 5});
    OverlayTransform* glove = SceneObject::Create("glove", fighter->transform)->Add<OverlayTransform>();
    glove->m_targetNodeName = "hand";
    glove->m_bOverlayPosition = true;
    fighter->object->SetActive(true);
    glove->OnFrame();
    EXPECT_EQ(glove->transform->Position(), (Vec3{1, 1, 0}));
}
