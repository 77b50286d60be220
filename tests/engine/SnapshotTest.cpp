#include "engine/Animator.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Transform.h"

#include <gtest/gtest.h>

namespace {
// A dummy that reacts to hits: each one pushes it back and restarts the reaction. Stepped by hand, as the fight steps
// its own.
class TrainingDummy : public Component {
    static constexpr int32_t Damage = Hash("Damage"), Stance = Hash("Idle_Battle");

public:
    struct State {
        Animator::Snapshot animation;
        Vec3 position;
        float push = 0;
        int32_t hits = 0;
        FIELDS(State, animation, position, push, hits)
    };

    void OnCreated() override { m_animator = object->FindBelow<Animator>(Which::All); }

    void LocalUpdate(float dt)
    {
        m_animator->Update(dt);
        transform->SetPosition(transform->Position() + Vec3{m_state.push * dt, 0, 0});
        m_state.push *= 0.9f;
        const Animator::Layer& body = m_animator->now.layers[0];
        if (body.state == Damage && body.time >= 1)
            PlayNow(Stance);
    }

    void OnHit()
    {
        ++m_state.hits;
        m_state.push += 6;
        PlayNow(Damage);
    }

    State Save()
    {
        m_state.animation = m_animator->now;
        m_state.position = transform->Position();
        return m_state;
    }

    void Restore(const State& state)
    {
        m_state = state;
        m_animator->Restore(state.animation);
        transform->SetPosition(state.position);
    }
    FIELDS_OF(TrainingDummy, Component)

private:
    void PlayNow(int32_t state)
    {
        m_animator->Play(state);
        m_animator->Update(0); // the state holds from here on, not from the next step
    }

    Ref<Animator> m_animator;
    State m_state;
};

REGISTER(TrainingDummy);

Ref<TrainingDummy> MakeDummy()
{
    auto* controller = new AnimatorController;
    controller->layers = {{{{"Idle_Battle"}, {"Damage"}}, {}}};
    auto* damage = new AnimationClip;
    damage->length = 0.4f;
    SceneObject* object = SceneObject::Create("Dummy");
    const Ref<Animator> animator = object->Add<Animator>();
    animator->mode = Animator::Mode::ByHand;
    animator->SetController(controller);
    animator->SetClip("Damage", damage);
    return object->Add<TrainingDummy>();
}
} // namespace

// A wrong guess that was taken back leaves no trace: things go on as if it had never been made.
TEST(Snapshot, AGuessThatWasTakenBackLeavesNoTrace)
{
    Random dice;
    dice.Seed(7);
    const Ref<TrainingDummy> straight = MakeDummy(), corrected = MakeDummy();
    for (int32_t frame = 0; frame < 600; ++frame) {
        const bool isHit = dice.Range(0, 30) == 0;
        const TrainingDummy::State before = corrected->Save();
        for (int32_t guess = dice.Range(0, 8); guess > 0; --guess) {
            if (dice.Range(0, 3) == 0)
                corrected->OnHit();
            corrected->LocalUpdate(1 / 60.0f);
        }
        corrected->Restore(before);
        for (const Ref<TrainingDummy>& dummy : {straight, corrected}) {
            if (isHit)
                dummy->OnHit();
            dummy->LocalUpdate(1 / 60.0f);
        }
        ASSERT_EQ(Difference(straight->Save(), corrected->Save()), "") << "in frame " << frame;
    }
    EXPECT_GT(straight->Save().hits, 5);
}
