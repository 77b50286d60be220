#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/Projectile.h"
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

TEST(BodyCollider, WhatHangsOnAHiddenFighterStaysInTheFight)
{
    ScriptedFight fight;
    SceneObject* shot = SceneObject::Create("Shot", fight.Left().transform);
    SceneObject* followUp = SceneObject::Create("FollowUp", fight.Left().transform);
    shot->Add<Projectile>();
    followUp->Add<SkillAdditionImpact>();
    const Ref<Collider> hits[] = {shot->Add<BoxCollider>(), followUp->Add<BoxCollider>()};
    fight.Left().SwitchColliders(false, /*isIgnoreSkilCollider=*/false);
    EXPECT_FALSE(fight.Left().ActorCollider()->IsEnabled());
    for (const Ref<Collider>& hit : hits)
        EXPECT_TRUE(hit->IsEnabled()) << hit->object->name;
}
