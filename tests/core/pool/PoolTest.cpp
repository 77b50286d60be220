#include "core/ids/netcode.h"
#include "core/pool/ObjectPool.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/pool/PooledCopy.h"
#include "core/pool/ReturnToPool.h"
#include "core/pool/UnscaledTimeParticle.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

TEST(ObjectPool, MakesABatchWhenItIsEmpty)
{
    ObjectPool<SceneObject> pool(3, [] { return SceneObject::Create("sound"); });
    EXPECT_EQ(pool.count(), 3);
    std::vector<Ref<SceneObject>> taken;
    for (int32_t i = 0; i < 4; ++i)
        taken.push_back(pool.Pop());
    EXPECT_EQ(pool.count(), 2);

    pool.Push(taken[0]);
    pool.Push(taken[0]);
    EXPECT_EQ(pool.count(), 3);
    DestroyNow(taken[0]);
    EXPECT_TRUE(pool.Pop());
    EXPECT_EQ(pool.count(), 1);
    pool.DeallocateAll();
    Application::Step();
    EXPECT_EQ(World::Roots().size(), 4u); // those that are out
}

TEST(ObjectPool, GivesNothingWhenNothingCanBeMade)
{
    ObjectPool<SceneObject> pool(2, []() -> SceneObject* { return nullptr; });
    EXPECT_FALSE(pool.Pop());
}

namespace {
Ref<ReturnToPool> MakeTemplate(float seconds)
{
    Application::Reset();
    const Ref<ReturnToPool> spark = SceneObject::Create("Spark")->Add<ReturnToPool>();
    spark->m_fTime = seconds;
    spark->object->SetActive(false);
    return spark;
}

bool IsParked(SceneObject* copy)
{
    return ObjectPoolManager::IsInPool("Spark", copy);
}
} // namespace

TEST(ObjectPoolManager, AFullPoolGrowsOrTakesItsOldest)
{
    struct Case {
        const char* what;
        int32_t maxCount;
        bool reUse;
        int32_t copies;
    };

    const Case cases[] = {
        {"the template's own limit", 2, true, 2},
        {"without one", 0, true, ObjectPoolManager::defaultMaxPoolingCount},
        {"without reuse", 2, false, 9},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<ReturnToPool> spark = MakeTemplate(1);
        if (c.maxCount)
            spark->object->Add<PoolingOption>()->maxCount = c.maxCount;
        std::vector<SceneObject*> copies;
        for (int32_t i = 0; i < 9; ++i) {
            SceneObject* copy = ObjectPoolManager::GetSceneObject(spark->object, {}, true, c.reUse);
            if (std::ranges::find(copies, copy) == copies.end())
                copies.push_back(copy);
        }
        EXPECT_EQ(copies.size(), static_cast<size_t>(c.copies));
    }
}

// Whichever way a copy goes back, whoever had it hears of it once.
TEST(ObjectPoolManager, TellsThatACopyIsGone)
{
    const Ref<ReturnToPool> spark = MakeTemplate(0.5f);
    std::string told;
    const auto take = [&](char name, bool active) {
        return ObjectPoolManager::GetSceneObject(spark->object, [&told, name] { told += name; }, active);
    };
    const Ref<SceneObject> copy = take('a', false); // its effect switches it on later
    copy->SetActive(true);
    Application::Step(0.25);
    EXPECT_EQ(told, "");
    EXPECT_FALSE(IsParked(copy));
    Application::Step(0.25);
    EXPECT_EQ(told, "a");
    EXPECT_TRUE(IsParked(copy));

    EXPECT_EQ(take('b', true), copy);
    ObjectPoolManager::ReturnSceneObject(copy);
    EXPECT_EQ(told, "a");
    EXPECT_EQ(take('c', true), copy);
    EXPECT_EQ(told, "ab");
}

TEST(PooledCopy, LetsGoOfACopyThatHasGoneBackByItself)
{
    const Ref<ReturnToPool> spark = MakeTemplate(0.5f);
    PooledCopy first;
    const Ref<SceneObject> copy = first.Take(spark->object);
    Application::Step(0.5);
    EXPECT_FALSE(first.Get());
    EXPECT_TRUE(first.IsTaken());

    PooledCopy second;
    EXPECT_EQ(second.Take(spark->object), copy);
    first.GiveBack();
    EXPECT_FALSE(IsParked(copy));
    second.GiveBack();
    EXPECT_TRUE(IsParked(copy));
}

TEST(ObjectPoolManager, AnErrorOfItsLastOwnerKeepsNoCopy)
{
    const Ref<ReturnToPool> spark = MakeTemplate(0.5f);
    const auto take = [&] {
        return ObjectPoolManager::GetSceneObject(spark->object, [] { throw MissingObject("the effect is gone"); });
    };
    const Ref<SceneObject> copy = take();
    Application::Step(0.5);
    EXPECT_TRUE(IsParked(copy));
    ObjectPoolManager::ReturnSceneObject(take());
    EXPECT_EQ(take(), copy);
}

// What a copy does when it is switched off may take another one.
TEST(ObjectPoolManager, ACopyIsFreeOnceItIsOff)
{
    struct Shatter : Component {
        void OnDisabled() override
        {
            if (onDisabled)
                onDisabled();
        }

        std::function<void()> onDisabled;
    };

    const Ref<ReturnToPool> spark = MakeTemplate(1);
    spark->object->Add<Shatter>();
    const Ref<SceneObject> copy = ObjectPoolManager::GetSceneObject(spark->object);
    Ref<SceneObject> next;
    copy->Get<Shatter>()->onDisabled = [&] { next = ObjectPoolManager::GetSceneObject(spark->object); };
    ObjectPoolManager::ReturnSceneObject(copy);
    EXPECT_NE(next, copy);
    EXPECT_TRUE(next->IsActive());
    EXPECT_TRUE(IsParked(copy));
}

// A fighter that is destroyed takes no parked effect with it.
TEST(ObjectPoolManager, CopiesComeHome)
{
    const Ref<ReturnToPool> spark = MakeTemplate(1);
    SceneObject* fighter = SceneObject::Create("fighter");
    const Ref<SceneObject> copy = ObjectPoolManager::GetSceneObject(spark->object);
    copy->transform->SetParent(fighter->transform);
    ObjectPoolManager::ReturnSceneObject(copy, 0.00001f);
    EXPECT_TRUE(IsParked(copy));
    DestroyNow(fighter);
    EXPECT_EQ(ObjectPoolManager::GetSceneObject(spark->object), copy);

    ObjectPoolManager::ReturnSceneObject(copy, 0.5f);
    Application::Step(0.25);
    EXPECT_FALSE(IsParked(copy));
    Application::Step(0.25);
    EXPECT_TRUE(IsParked(copy));
}

TEST(ObjectPoolManager, ATemplateMayBeLoadedAnew)
{
    const Ref<ReturnToPool> spark = MakeTemplate(1);
    const Ref<SceneObject> copy = ObjectPoolManager::GetSceneObject(spark->object);
    SceneObject* again = Instantiate(spark->object);
    DestroyNow(spark->object);
    const Ref<SceneObject> second = ObjectPoolManager::GetSceneObject(again);
    EXPECT_TRUE(second);
    EXPECT_NE(second, copy);
    EXPECT_TRUE(ObjectPoolManager::Remove(again));
    Application::Step();
    EXPECT_FALSE(copy);
    EXPECT_FALSE(ObjectPoolManager::Remove(again));
    EXPECT_TRUE(ObjectPoolManager::GetSceneObject(again));
}

TEST(ReturnToPool, CountsTheClockOfItsEffect)
{
    struct Case {
        const char* what;
        bool isDuel, hasUnscaledParticle;
        float timeScale;
        int32_t frames;
    };

    const Case cases[] = {
        {"in slow motion", false, false, 0.5f, 60},
        {"particles that ignore slow motion", false, true, 0.5f, 30},
        {"simulated frames", true, false, 1, 30},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<ReturnToPool> spark = MakeTemplate(0.5f);
        if (c.hasUnscaledParticle)
            SceneObject::Create("fire", spark->transform)->Add<UnscaledTimeParticle>();
        SyncClock duel;
        duel.m_enableSync = c.isDuel;
        duel.IsSync = SyncSimulation_SyncState::Success;
        duel.m_fixedTime = 1 / 60.0f;
        duel.m_currentFrame = 100;
        SyncClock* const before = std::exchange(SyncClock::current, &duel);
        Time::SetTimeScale(c.timeScale);

        const Ref<SceneObject> copy = ObjectPoolManager::GetSceneObject(spark->object);
        int32_t frames = 0;
        for (; copy->IsActive() && frames < 100; ++frames) {
            ++duel.m_currentFrame;
            Application::Step();
        }
        EXPECT_EQ(frames, c.frames);
        SyncClock::current = before;
    }
}

TEST(ReturnToPool, ACopyFromBeforeTheRoundLeavesInTime)
{
    const Ref<ReturnToPool> spark = MakeTemplate(0.5f);
    SyncClock duel{.m_enableSync = true, .m_fixedTime = 1 / 60.0f, .m_currentFrame = 1500};
    SyncClock* const before = std::exchange(SyncClock::current, &duel);
    const Ref<SceneObject> copy = ObjectPoolManager::GetSceneObject(spark->object);
    copy->Get<ReturnToPool>()->Return();

    // The next round counts its frames from 0.
    duel.m_enableSync = false;
    ASSERT_EQ(ObjectPoolManager::GetSceneObject(spark->object), copy.Get());
    duel.m_enableSync = true;
    duel.m_currentFrame = 0;
    int32_t frames = 0;
    for (; copy->IsActive() && frames < 100; ++frames) {
        Application::Step();
        ++duel.m_currentFrame;
    }
    EXPECT_LE(frames, 32);
    SyncClock::current = before;
}
