#include "../AnimatedFighter.h"
#include "battle/combat/ToolsBattle.h"
#include "battle/combat/movement/PetMovement.h"
#include "battle/entities/animation/PetAnimationController.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/fighter/Team.h"
#include "core/ids/fighters.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/physics/Physics.h"

#include <gtest/gtest.h>

TEST(Fighter, GuardDamageFollowsDefenceAndPenetration)
{
    struct Case {
        const char* what;
        const char* halfPoint;
        int32_t penetration;
        int32_t defence;
        int32_t damage;
    };

    const Case cases[] = {
        {"nothing to divide by", "0", 0, 0, 500},
        {"defence at its half point", "100", 0, 100, 262},
        {"penetration takes some of it", "100", 25, 100, 357},
        {"but never more than all", "100", 900, 100, 500},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        TableData::ConfigTable::SetRows({
            {.configIndex = 1303, .value1 = "0.5"},
            {.configIndex = 1304, .value1 = c.halfPoint},
            {.configIndex = 1305, .value1 = c.halfPoint},
        });
        Character* attacker = MakeBareFighter();
        Character* target = MakeBareFighter();
        attacker->Stats()->SetBase(BattleStat::GuardPenV, c.penetration);
        target->Stats()->SetBase(BattleStat::GuardDefV, c.defence);

        // This amount keeps every result clear of a rounding tie.
        Fixed64 damage = 999.5f;
        target->CalculateGuardDamage(attacker, target, damage);
        EXPECT_EQ(int32_t(damage), c.damage);
    }
}

TEST(Fighter, HitPointsStayWithinTheirLimits)
{
    Character* fighter = MakeBareFighter();
    fighter->SetCurrentHP(5000);
    EXPECT_EQ(int32_t(fighter->currentHp()), 1000);

    fighter->limitMinimumHp = 1;
    fighter->Kill();
    EXPECT_FALSE(fighter->IsBeaten());

    fighter->ResetLimitMinimumHp();
    fighter->SetCurrentHP(-50);
    EXPECT_TRUE(fighter->IsBeaten());
    EXPECT_EQ(float(fighter->normalizedHp()), 0);
}

TEST(Fighter, RollSegmentsAreScaledToTheDistance)
{
    const auto depthsOf = [](std::vector<SkillMoveInfo> segments) {
        RollActionData roll{.Distacne = 8};
        roll.SetSKillMoveInfo(segments);
        std::vector<float> depths;
        for (const SkillMoveInfo& segment : roll.SkillMoveInfoList)
            depths.push_back(segment.vPos.z);
        return depths;
    };
    EXPECT_EQ(depthsOf({{}, {1, {0, 0, 1}}, {2, {0, 0, 1}}, {3, {0, 0, 2}}}), (std::vector<float>{2, 2, 4}));
    EXPECT_EQ(depthsOf({{1, {0, 0, 1}}, {2, {0, 0, -1}}}), (std::vector<float>{1, -1}));
}

TEST(Fighter, ARestoreBringsBackFacingTargetAndColliders)
{
    Character* fighter = MakeBareFighter();
    Character* opponent = MakeBareFighter();
    const Ref<Collider> limb = SceneObject::Create("Limb", fighter->transform)->Add<BoxCollider>();
    fighter->SetTargetToLookAlways(opponent);
    fighter->transform->SetPosition({3, 1, 0});
    CharacterMemento saved;
    fighter->CreateMemento(saved);

    fighter->EnterStunOrHold();
    fighter->ActiveCollider(false);
    fighter->SyncHP(0);
    fighter->transform->SetPosition({});
    ASSERT_FALSE(limb->IsEnabled());

    fighter->SetMemento(saved);
    EXPECT_EQ(fighter->LookAlwaysTarget(), opponent);
    EXPECT_TRUE(limb->IsEnabled());
    EXPECT_EQ(int32_t(fighter->currentHp()), 1000);
    EXPECT_EQ(fighter->position().x, 3);
}

TEST(Fighter, ARevivedFighterBringsItsPetsBack)
{
    Character* fighter = MakeBareFighter();
    SceneObject* object = SceneObject::Create("Pet");
    object->SetActive(false);
    Pet* pet = object->Add<Pet>();
    pet->animationDriver = pet->AnimationController = AddTestAnimation<PetAnimationController>(*pet);
    pet->movement = object->Add<PetMovement>();
    fighter->m_petList = {pet};
    fighter->SyncHP(0);
    pet->AnimationController->OnDead();
    pet->OnDead();

    fighter->Revival();
    EXPECT_TRUE(pet->IsActivated());
    EXPECT_TRUE(pet->movement->IsEnabled());
    EXPECT_FALSE(pet->AnimationController->GetBool(AnimatorFlag::Dead));
}

TEST(Fighter, ARangeSearchAfterARestoreSeesTheSavedBody)
{
    Character* fighter = MakeBareFighter();
    fighter->object->SetActive(true);
    CapsuleCollider* body = SceneObject::Create("Body", fighter->transform)->Add<CapsuleCollider>();
    body->radius = 0.25f;
    body->height = 2;
    fighter->m_actorCollider = body;
    fighter->m_trActorCollider = body->transform;
    CharacterMemento saved;
    fighter->CreateMemento(saved);

    // The point lies beside the upright body, and inside one that is tipped over or swollen.
    const auto isFound = [] {
        std::vector<Ref<Actor>> found;
        return !Ombrine::Tools::FindActorInRange(nullptr, {0.7f, 0, 0}, 0.1f, found, AllLayers).empty();
    };
    body->transform->SetLocalRotation({0, 0, 0.70710678f, 0.70710678f});
    ASSERT_TRUE(isFound());
    fighter->SetMemento(saved);
    EXPECT_FALSE(isFound());

    body->transform->SetLocalScale({4, 4, 4});
    ASSERT_TRUE(isFound());
    fighter->SetMemento(saved);
    EXPECT_FALSE(isFound());
}

TEST(Team, MembersJoinOnceAndTheLastOneTakesOver)
{
    const Ref<Team> team = SceneObject::Create("Team")->Add<Team>();
    EXPECT_TRUE(team->IsMemberAllDie());
    Character* members[] = {MakeBareFighter(), MakeBareFighter(), MakeBareFighter()};
    for (Character* member : members)
        team->AddTeamCharacter(member, member == members[0]);
    team->AddTeamCharacter(members[1], true);
    team->SetGroup(2);
    EXPECT_EQ(team->activeCharacter(), members[0]);
    EXPECT_EQ(members[2]->groupID(), 2);

    members[1]->SyncHP(-40);
    EXPECT_EQ(int32_t(team->totalTeamHP()), 2000);
    EXPECT_FALSE(team->IsAvailableTag(0, true));
    EXPECT_FALSE(team->IsAvailableTag(1, true));
    EXPECT_TRUE(team->IsAvailableTag(2, false));

    team->RemoveTeamCharacter(members[0]);
    EXPECT_EQ(team->activeCharacter(), members[2]);
}
