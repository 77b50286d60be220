#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileImpactInfo.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/projectiles/ProjectileMovement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/timers/TimerManager.h"
#include "battle/netcode/snapshots/CommonGameState.h"
#include "battle/skillfx/projectile/SkillEffectThrowProjectile.h"
#include "core/ids/battle.h"
#include "core/pool/ObjectPoolManager.h"
#include "tests/battle/WithDuelClock.h"

// Projectiles fly along z, one unit in a frame of a quarter of a second.
class FlyingProjectiles : public WithDuelClock {
protected:
    void SetUp() override
    {
        WithDuelClock::SetUp();
        SyncSimulation::GameStateObjectPool::Allocate(16);
    }

    static ProjectileManager& Manager() { return *ProjectileManager::Instance(); }

    template <class Flight = ProjectileMovement>
    static Projectile* MakeTemplate(std::string name)
    {
        SceneObject* shelf = SceneObject::Create("Shelf");
        shelf->SetActive(false);
        SceneObject* object = SceneObject::Create(std::move(name), shelf->transform);
        object->Add<Flight>();
        SkillImpactInfo* volume = SceneObject::Create("Volume", object->transform)->Add<ProjectileImpactInfo>();
        volume->m_type = SkillImpactInfo::Type::Box;
        volume->m_boxSize = {1, 1, 1};
        Projectile* projectile = object->Add<Projectile>();
        projectile->m_flyingDistance = 100;
        return projectile;
    }

    template <class Effect>
    static Effect* MakeLauncher(const Projectile* original, int32_t side, float z)
    {
        Actor* actor = SceneObject::Create("Actor")->Add<Actor>();
        actor->m_guid = actor->m_group = {EntityType::Character, side};
        actor->transform->SetPosition({0, 1, z});
        Skill* skill = SceneObject::Create("Skill", actor->transform)->Add<Skill>();
        Effect* effect = SceneObject::Create("Launch", skill->transform)->Add<Effect>();
        effect->m_projectileTemplate = original->object;
        return effect;
    }

    static SkillEffectFireProjectile* MakeGun(const Projectile* original, int32_t side = 1, float z = 0)
    {
        auto* gun = MakeLauncher<SkillEffectFireProjectile>(original, side, z);
        gun->m_projectileDir = {0, 0, z > 0 ? -1.0f : 1.0f};
        gun->m_projectileSpeed = 4;
        return gun;
    }

    // `act` runs where the fighters do.
    void Step(const std::function<void()>& act = [] {})
    {
        const int32_t frame = ++SyncClock::current->m_currentFrame;
        Manager().LocalUpdate();
        act();
        TimerManager::Instance()->LocalUpdate();
        Manager().CreateMemento(m_snapshots[frame]);
    }

    // Steps until nothing flies, and returns the number of frames that took.
    int32_t FramesLeft()
    {
        int32_t frames = 0;
        for (; frames < 200 && !Manager().projectiles().empty(); ++frames)
            Step();
        return frames;
    }

    void Restore(int32_t frame)
    {
        SyncClock::current->m_currentFrame = frame;
        Manager().SetIDIssuance(m_snapshots[frame].projectileIDIssuance);
        Manager().RemovePredictionProjectile();
        Manager().SetMemento(m_snapshots[frame]);
    }

    std::map<int32_t, SyncSimulation::CommonGameState> m_snapshots;
};

TEST_F(FlyingProjectiles, ALifetimeTakesThePlaceOfTheDistance)
{
    Projectile* near = MakeTemplate("Near");
    near->m_flyingDistance = 3;
    Step([&] { MakeGun(near)->StartFire(); });
    EXPECT_EQ(FramesLeft(), 4);

    Projectile* timed = MakeTemplate("Timed");
    timed->m_flyingDistance = 3;
    timed->m_durationTime = 2;
    Step([&] { MakeGun(timed)->StartFire(); });
    EXPECT_EQ(FramesLeft(), 8);
}

TEST_F(FlyingProjectiles, ARollbackRevivesTheRemovedAndPoolsTheUnfired)
{
    Projectile* original = MakeTemplate("Ball");
    original->m_durationTime = 1;
    SkillEffectFireProjectile* gun = MakeGun(original);
    Step([&] { gun->StartFire(); });
    Projectile* first = gun->CreatedProjectile;
    Step();
    const Vec3 position = first->transform->Position();
    Step([&] { gun->StartFire(); });
    Projectile* second = gun->CreatedProjectile;
    const int32_t secondID = second->ID();
    FramesLeft();

    Restore(2);
    ASSERT_EQ(Manager().projectiles().size(), 1u);
    EXPECT_TRUE(first->IsFired() && first->object->IsActive());
    EXPECT_TRUE(first->transform->Position() == position);
    EXPECT_TRUE(ObjectPoolManager::IsInPool("Ball", second->object));
    EXPECT_EQ(FramesLeft(), 3);

    gun->StartFire();
    EXPECT_EQ(gun->CreatedProjectile->ID(), secondID);
}

TEST_F(FlyingProjectiles, AReusedOneHasTheSizeOfItsTemplate)
{
    SkillEffectFireProjectile* gun = MakeGun(MakeTemplate("Ball"));
    Step([&] { gun->StartFire(); });
    Projectile* used = gun->CreatedProjectile;
    used->transform->SetLocalScale({-2, -2, -2});
    used->RemoveProjectileIgnoreDestroyEffect();

    Step([&] { gun->StartFire(); });
    ASSERT_EQ(gun->CreatedProjectile.Get(), used);
    EXPECT_TRUE(used->transform->LocalScale() == (Vec3{1, 1, 1}));
}

TEST_F(FlyingProjectiles, TheEndOfARoundPoolsAllAndLeavesNoFollowUp)
{
    Projectile* original = MakeTemplate("Shell");
    original->m_destroyProjectile = MakeGun(MakeTemplate("Splinter"));
    SkillEffectFireProjectile* gun = MakeGun(original);
    Step([&] { gun->StartFire(); });

    Manager().Clear();
    auto* followUp = original->m_destroyProjectile->CreatedProjectile.Get();
    ASSERT_TRUE(followUp);
    EXPECT_TRUE(ObjectPoolManager::IsInPool("Splinter", followUp->object));
    EXPECT_TRUE(ObjectPoolManager::IsInPool("Shell", gun->CreatedProjectile->object));
}

TEST_F(FlyingProjectiles, ThePriorityDecidesAClash)
{
    for (const int32_t lead : {-1, 0, 1}) {
        SCOPED_TRACE(lead);
        SkillEffectFireProjectile* mine = MakeGun(MakeTemplate("Mine"), 1, 0);
        SkillEffectFireProjectile* theirs = MakeGun(MakeTemplate("Theirs"), 2, 4);
        Step([&] {
            mine->StartFire();
            theirs->StartFire();
        });
        mine->CreatedProjectile->m_priority = lead;
        for (int32_t frame = 0; frame < 4; ++frame)
            Step();
        EXPECT_EQ(mine->CreatedProjectile->IsFired(), lead > 0);
        EXPECT_EQ(theirs->CreatedProjectile->IsFired(), lead < 0);
        Manager().RemoveAllProjectiles();
    }
}

TEST_F(FlyingProjectiles, AShotIntoTheGroundExplodesAfterItsDelay)
{
    Projectile* original = MakeTemplate("Mortar");
    original->object->Add<SkillEffectEvent>();
    original->m_timeToExplosion = 1;
    SkillEffectFireProjectile* gun = MakeGun(original);
    gun->m_projectileDir = {0, -1, 0};
    Step([&] { gun->StartFire(); });
    EXPECT_EQ(FramesLeft(), 7);
    EXPECT_EQ(gun->CreatedProjectile->transform->Position().y, -1) << "it has sunk into the ground";
}

TEST_F(FlyingProjectiles, AnAttachedOneStaysWithItsAnchor)
{
    SkillEffectFireProjectile* gun = MakeGun(MakeTemplate("Shield"));
    gun->m_isUseAttach = true;
    gun->m_projectileRootName = "root";
    Transform* anchor = gun->object->FindAbove<Actor>()->transform;
    Step([&] { gun->StartFire(); });
    anchor->SetPosition({2, 1, 0});
    Step();
    EXPECT_TRUE(gun->CreatedProjectile->transform->Position() == anchor->Position());
}

TEST_F(FlyingProjectiles, AShotFromAboveMarksTheGroundBelowIt)
{
    SkillEffectFireProjectile* gun = MakeGun(MakeTemplate("Meteor"));
    gun->m_fireIndicator = SceneObject::Create("Mark", gun->m_projectileTemplate->transform->Parent());
    gun->m_randomPosition = true;
    gun->m_isCreateTargetPos = true;
    gun->m_localOffset = {0, 8, 0};
    Actor* target = SceneObject::Create("Target")->Add<Actor>();
    target->transform->SetPosition({3, 1, 0});
    gun->object->FindAbove<Actor>()->SetTarget(target);
    Step([&] { gun->StartFire(); });
    EXPECT_TRUE(World::FindByName("Mark")->transform->Position() == (Vec3{3, 0, 0}));
}

TEST_F(FlyingProjectiles, AThrowFollowsItsArcFromTheThrower)
{
    auto* thrower = MakeLauncher<SkillEffectThrowProjectile>(MakeTemplate<ThrowMovement>("Bomb"), 1, 2);
    thrower->m_fixedOffset = true;
    thrower->m_defaultOffset = {0, 0, 4};
    thrower->m_height = 3;
    thrower->m_speed = 2;
    Step([&] { thrower->StartThrow(); });
    Step();
    const Vec3 top = thrower->CreatedProjectile->transform->Position();
    EXPECT_NEAR(top.y, 4, 1e-4f);
    EXPECT_NEAR(top.z, 4, 1e-4f);
    EXPECT_EQ(FramesLeft(), 2);
}

TEST_F(FlyingProjectiles, AHomingOneThatIsTurnedReachesItsTarget)
{
    Projectile* original = MakeTemplate("Ball");
    original->m_isFollowTarget = true;
    SkillEffectFireProjectile* gun = MakeGun(original);
    gun->m_projectileDir = {1, 0, 0};
    gun->m_isRotateProjectile = true;
    Actor* target = SceneObject::Create("Target")->Add<Actor>();
    target->SyncHP(1);
    target->transform->SetPosition({5, 1, 0});
    gun->object->FindAbove<Actor>()->SetTarget(target);

    Step([&] { gun->StartFire(); });
    for (int32_t frame = 0; frame < 4; ++frame)
        Step();
    EXPECT_NEAR(gun->CreatedProjectile->transform->Position().x, 4, 0.01f);
    EXPECT_NEAR(gun->CreatedProjectile->transform->Position().z, 0, 0.01f);
}
