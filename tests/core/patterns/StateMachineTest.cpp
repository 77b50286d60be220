#include "core/patterns/StateMachine.h"

#include <gtest/gtest.h>

struct Telegram {
    int32_t message = 0;
};

namespace {
struct Fighter {
    std::string told;
};

struct Stance : StateBase<Fighter> {
    Stance(std::string name, int32_t understands) : m_name(std::move(name)), m_understands(understands) {}

    void Enter(Fighter& fighter) override { fighter.told += "+" + m_name; }

    void Update(Fighter& fighter) override { fighter.told += m_name; }

    void Exit(Fighter& fighter) override { fighter.told += "-" + m_name; }

    bool OnMessage(Fighter& fighter, const Telegram& telegram) override
    {
        fighter.told += "?" + m_name;
        return telegram.message == m_understands;
    }

    std::string m_name;
    int32_t m_understands;
};
} // namespace

TEST(StateMachine, LeavesOneStateForTheNext)
{
    Fighter fighter;
    Stance idle("idle", 1), run("run", 2), always("always", 3);
    StateMachine<Fighter> machine(fighter);
    machine.Update();
    EXPECT_FALSE(machine.HandleMessage({1}));
    machine.Initialize(&idle, &always);

    struct Case {
        const char* what;
        std::function<void()> act;
        const char* told;
        StateBase<Fighter>*current, *previous;
    };

    const Case cases[] = {
        {"nothing is entered at first", [] {}, "", &idle, &idle},
        {"another state", [&] { machine.ChangeState(&run); }, "-idle+run", &run, &idle},
        {"the same state", [&] { machine.ChangeState(&run); }, "", &run, &idle},
        {"no state", [&] { machine.ChangeState(nullptr); }, "", &run, &idle},
        {"a step", [&] { machine.Update(); }, "alwaysrun", &run, &idle},
        {"a rollback", [&] { machine.ChangeStateEmptyProcess(&idle); }, "", &idle, &run},
        {"a message for the current state", [&] { EXPECT_TRUE(machine.HandleMessage({1})); }, "?always?idle", &idle,
         &run},
        {"a message for the global state", [&] { EXPECT_TRUE(machine.HandleMessage({3})); }, "?always", &idle, &run},
        {"a message for nobody", [&] { EXPECT_FALSE(machine.HandleMessage({2})); }, "?always?idle", &idle, &run},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        fighter.told.clear();
        c.act();
        EXPECT_EQ(fighter.told, c.told);
        EXPECT_EQ(machine.CurrentState, c.current);
        EXPECT_EQ(machine.PreviousState, c.previous);
    }
}
