#include "core/patterns/Singleton.h"
#include "engine/system/Application.h"
#include "qa/agent/AgentSingleton.h"

#include <thread>

#include <gtest/gtest.h>

namespace {
struct Manager : ComponentSingleton<Manager> {};

struct Account : Singleton<Account> {
    int32_t money = 0;
};

struct Agent : Oru::Helpers::Singleton<Agent> {};
} // namespace

TEST(ComponentSingleton, IsFoundInTheScene)
{
    const Ref<Manager> placed = SceneObject::Create("placed")->Add<Manager>();
    const Ref<Manager> second = SceneObject::Create("second")->Add<Manager>();
    EXPECT_FALSE(Manager::IsInstantiated());
    EXPECT_EQ(Manager::Instance(), placed);
    DestroyNow(second);
    EXPECT_TRUE(Manager::IsInstantiated());
    EXPECT_EQ(placed->object->SceneName(), World::ActiveScene());
}

TEST(ComponentSingleton, IsMadeOnceAndOutlivesTheScenes)
{
    const Ref<Manager> made = Manager::Instance();
    EXPECT_EQ(Manager::Instance(), made);
    EXPECT_EQ(World::Roots().size(), 1u);
    EXPECT_TRUE(made->object->name.starts_with("(singleton) ")) << made->object->name;
    EXPECT_NE(made->object->SceneName(), World::ActiveScene());
    DestroyNow(made->object);
    EXPECT_FALSE(Manager::IsInstantiated());
    EXPECT_TRUE(Manager::Instance());
}

TEST(Singleton, BeginsAnewWithTheRestart)
{
    EXPECT_FALSE(Account::IsInstantiated());
    Account::Instance()->money = 5;
    EXPECT_EQ(Account::Instance()->money, 5);
    ResetStatics();
    EXPECT_FALSE(Account::IsInstantiated());
    EXPECT_EQ(Account::Instance()->money, 0);
}

TEST(AgentSingleton, OtherThreadsFindWhatTheMainThreadMade)
{
    Agent* const made = Agent::Instance();
    Agent* found = nullptr;
    std::thread([&] { found = Agent::Instance(); }).join();
    EXPECT_EQ(found, made);
    DestroyNow(made);
    EXPECT_FALSE(Agent::IsInstantiated());
    EXPECT_TRUE(Agent::Instance());
}
