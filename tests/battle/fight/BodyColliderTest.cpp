#include "battle/combat/managers/InGameManager.h"
#include "engine/physics/Physics.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gtest/gtest.h>

TEST(BodyCollider, AnExplosionAtTheEndOfAFrameLeavesItFreshForTheNext)
{
    ScriptedFight fight;
    fight.Step();
    InGameManager::Instance()->RefreshCollider();
    Transform* body = fight.Left().ActorCollider()->transform;
    body->SetPosition({50, 0, 0});

    CharacterManager::Instance()->LocalUpdate();
    InGameManager::Instance()->RefreshCollider();
    EXPECT_NEAR(body->Position().x, fight.Left().position().x, 1e-3f);
}
