#include "battle/combat/ToolsBattle.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/hits/HitDamageRecorder.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/BattleStats.h"
#include "engine/physics/Physics.h"
#include "tests/battle/WithDuelClock.h"
#include "tests/battle/entities/BareFighter.h"

// Two actors stand one unit apart. A frame lasts a quarter of a second.
class HitVolumes : public WithDuelClock {
protected:
    static Actor* MakeActor(int32_t side, float x)
    {
        Actor* actor = SceneObject::Create("Actor")->Add<Actor>();
        actor->m_guid = actor->m_group = {EntityType::Character, side};
        actor->m_actorCollider = actor->object->Add<CapsuleCollider>();
        actor->transform->SetPosition({x, 0, 0});
        return actor;
    }

    SkillImpactInfo* AddVolume(const std::function<void(SkillImpactInfo&)>& author)
    {
        m_attacker->SetTarget(m_victim);
        SceneObject* object = SceneObject::Create("Volume", m_attacker->transform);
        object->SetActive(false);
        SkillImpactInfo* volume = object->Add<SkillImpactInfo>();
        volume->m_type = SkillImpactInfo::Type::Box;
        volume->m_boxSize = {2, 2, 2};
        volume->onHit = [](Actor*, Skill*, SkillImpactInfo*) {};
        author(*volume);
        object->SetActive(true);
        volume->Reset();
        return volume;
    }

    // Gives an x for each frame with a hit, and a dot for each without.
    static std::string HitsOf(SkillImpactInfo* volume, size_t frames)
    {
        std::string hits;
        while (hits.size() < frames)
            hits += volume->CheckImpact({}) ? 'x' : '.';
        return hits;
    }

    Ref<Actor> m_attacker = MakeActor(1, 0);
    Ref<Actor> m_victim = MakeActor(2, 1);
};

TEST_F(HitVolumes, APlainBoxHitsAnEnemyInReachOnce)
{
    const auto plain = [](SkillImpactInfo&) {};
    EXPECT_EQ(HitsOf(AddVolume(plain), 3), "x..");
    EXPECT_EQ(HitsOf(AddVolume([](SkillImpactInfo& volume) { volume.m_boxSize.x = 0.9f; }), 1), ".");
    EXPECT_EQ(HitsOf(AddVolume([](SkillImpactInfo& volume) { volume.m_type = SkillImpactInfo::Type::Sphere; }), 1),
              ".");

    m_victim->SetInvincible(true);
    EXPECT_EQ(HitsOf(AddVolume(plain), 1), ".");
    m_victim->SetInvincible(false);
    m_victim->m_group = m_attacker->m_group;
    EXPECT_EQ(HitsOf(AddVolume(plain), 1), ".");
}

TEST_F(HitVolumes, AssignedGroupsHoldForTheHitAndForTheRangeCheck)
{
    using Group = SkillImpactInfo::AssignAttarckTargetGroup;
    Character* fighter = MakeBareFighter();
    SkillImpactInfo* volume = AddVolume([](SkillImpactInfo& volume) { volume.assignAttackTargetGroup = true; });
    for (const bool admitsPlayers : {true, false}) {
        SCOPED_TRACE(admitsPlayers);
        volume->targetGroups.assign(admitsPlayers ? 1 : 0, Group::AssignAttarckTargetGroup_Player);
        EXPECT_EQ(volume->ProcessHit(fighter), admitsPlayers);
        EXPECT_EQ(Ombrine::Tools::CheckImpactCondition(volume, fighter), admitsPlayers);
    }
}

TEST_F(HitVolumes, ThePeriodicClockDecidesWhenAVolumeHits)
{
    struct Case {
        const char* what;
        float work;
        float rest;
        int32_t repeats;
        bool keepsWorking;
        bool resetsList;
        std::string hits;
    };

    const Case cases[] = {
        {"a hit starts the rest", 0.5f, 0.5f, -1, false, true, "x..x..x..x"},
        {"the budget ends the hits", 0.5f, 0.5f, 2, false, true, "x..x......"},
        {"a phase that goes on hits once", 0.5f, 0.5f, -1, true, true, "x...x...x."},
        {"a kept list limits the hits of a target", 0.5f, 0.5f, 3, false, false, "x..x..x..."},
        {"a kept list without a count allows none", 0.5f, 0.5f, -1, false, false, "...."},
        {"without phases nothing is tested", 0, 0, -1, false, true, "...."},
        {"a negative rest doesn't hang", 0.1f, -0.1f, 1, false, true, "x..."},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        SkillImpactInfo* volume = AddVolume([&](SkillImpactInfo& volume) {
            volume.m_isPeriodicImpact = true;
            volume.m_isWorking = true;
            volume.m_fDurationTime = c.work;
            volume.m_fIntervalTime = c.rest;
            volume.m_nRepeatCount = c.repeats;
            volume.m_isKeepDurationAtHit = c.keepsWorking;
            volume.m_isResetCollidedList = c.resetsList;
        });
        EXPECT_EQ(HitsOf(volume, c.hits.size()), c.hits);
    }
}

TEST_F(HitVolumes, APooledVolumeForgetsTheOverridesOfItsLastSkill)
{
    SkillImpactInfo* volume = AddVolume([](SkillImpactInfo& volume) { volume.m_isBlockDodge = true; });
    volume->ResetForReuse();
    SkillImpactOverrideData{.OverrideEmergenyRoll = true, .OverrideGuardCrash = true, .GuardCrash = true}.Apply(volume);
    ASSERT_TRUE(volume->m_isBreakDefense && !volume->m_isBlockDodge);

    volume->ResetForReuse();
    EXPECT_FALSE(volume->m_isBreakDefense);
    EXPECT_TRUE(volume->m_isBlockDodge);
}

TEST_F(HitVolumes, ARollbackUndoesAGrabAndItsEnd)
{
    SceneObject::Create("Bip001 Spine", m_victim->transform)->transform->SetLocalPosition({0, 1, 0});
    SkillImpactCatch* volume = SceneObject::Create("Grab", m_attacker->transform)->Add<SkillImpactCatch>();
    CatchActor grab(m_attacker);
    const auto restore = [&](const CatchMemento& memento) {
        grab.SetMementoPost(memento);
        grab.SetMemento(memento);
    };
    CatchMemento free;
    CatchMemento holding;
    grab.CreateMemento(free);
    grab.Attach(m_victim, volume);
    grab.CreateMemento(holding);
    const Vec3 held = m_victim->position();
    ASSERT_TRUE(m_victim->HasCondition(ActorConditions::Catched));

    grab.Detach({});
    ASSERT_EQ(m_victim->transform->Parent(), nullptr);
    m_victim->transform->SetPosition({5, 0, 0});
    restore(holding);
    EXPECT_EQ(grab.target(), m_victim.Get());
    EXPECT_TRUE(m_victim->position() == held);

    restore(free);
    EXPECT_EQ(grab.target(), nullptr);
    EXPECT_EQ(m_victim->transform->Parent(), nullptr);
    EXPECT_FALSE(m_victim->IsHoldAnyUpdate());
}

TEST(HitDamage, DefenceTakesItsShareOfTheAttack)
{
    struct Case {
        const char* what;
        int32_t attack;
        int32_t defence;
        int32_t damage;
    };

    const Case cases[] = {
        {"no defence", 1000, 0, 500},
        {"the optimum takes 0.475", 2000, 10000, 525},
        {"the share has three decimals", 200000, 1000, 91400},
        {"a negative attack doesn't heal", -1000, 10000, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Character* target = MakeBareFighter();
        target->Stats()->SetBase(BattleStat::DefenceV, c.defence);
        EXPECT_EQ(int32_t(Battle::CalculateAttack(nullptr, target, nullptr, c.attack, 0.5f, false)), c.damage);
    }
}

TEST(HitDamage, ARecordNamesItsModeAndItsDecrease)
{
    using Info = HitDamageRecorder::HitDamageInfo;
    EXPECT_EQ(Info{}.ToString(), "0 (0F)");
    const Info hit{.frame = 34, .damage = 1200, .isMaxMode = true, .decreaseRatio = 0.25f};
    EXPECT_EQ(hit.ToString(), "(Max) (-25%) 1200 (34F)");
}
