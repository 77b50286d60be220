#include "engine/animation/Animator.h"
#include "engine/math/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <gtest/gtest.h>

namespace {
// A dummy that reacts to hits: each hit pushes it back and restarts its damage animation. The test steps it by hand, as
// a fight steps its fighters.
class TrainingDummy : public Component {
    static constexpr int32_t Damage = Hash("Damage");
    static constexpr int32_t Stance = Hash("Idle_Battle");

public:
    // Everything that a rollback restores.
    struct State {
        Animator::Snapshot animation;
        Vec3 position;
        float push = 0; // units per second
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

    // The animator and the transform hold part of the state, so Save collects it from them.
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

        // A step of no length enters the state now instead of in the next step.
        m_animator->Update(0);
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

// A misprediction that was rolled back leaves no trace: the dummy goes on as if it had never happened.
TEST(Snapshot, AGuessThatWasTakenBackLeavesNoTrace)
{
    Random dice;
    dice.Seed(7);
    const Ref<TrainingDummy> straight = MakeDummy();
    const Ref<TrainingDummy> corrected = MakeDummy();
    for (int32_t frame = 0; frame < 600; ++frame) {
        const bool isHit = dice.Range(0, 30) == 0;

        // One dummy runs ahead on random guesses and is rolled back.
        const TrainingDummy::State before = corrected->Save();
        for (int32_t guess = dice.Range(0, 8); guess > 0; --guess) {
            if (dice.Range(0, 3) == 0)
                corrected->OnHit();
            corrected->LocalUpdate(1 / 60.0f);
        }
        corrected->Restore(before);

        // Both dummies then play the real frame.
        for (const Ref<TrainingDummy>& dummy : {straight, corrected}) {
            if (isHit)
                dummy->OnHit();
            dummy->LocalUpdate(1 / 60.0f);
        }
        ASSERT_EQ(Difference(straight->Save(), corrected->Save()), "") << "in frame " << frame;
    }

    // The comparison means something only if the dummies were hit.
    EXPECT_GT(straight->Save().hits, 5);
}
