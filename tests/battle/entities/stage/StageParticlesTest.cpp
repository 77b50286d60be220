#include "battle/entities/stage/StageParticles.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

TEST(ParticleFormation, LosesAndRecoversItsParticles)
{
    ParticleFormation* ring = SceneObject::Create("Ring")->Add<ParticleFormation>();
    for (float x = 0; x < 5; ++x) {
        ring->m_particleList.push_back(SceneObject::Create("Particle"));
        ring->m_particleList.back()->transform->SetPosition({x, 0, 0});
    }
    SceneObject* puff = SceneObject::Create("Puff");
    puff->SetActive(false);
    ring->m_ExtinctionParticle = puff;
    const auto shown = [&] {
        return std::ranges::count_if(ring->m_particleList, [](const SceneObject* each) { return each->IsActive(); });
    };

    ring->ActiveParticleCount(5);
    ring->ActiveParticleCount(0);
    EXPECT_FALSE(puff->IsActive());

    ring->ActiveParticleCount(5);
    ring->ActiveParticleCount(3);
    EXPECT_TRUE(puff->IsActive());
    EXPECT_EQ(puff->transform->Position().x, 3);

    ring->ActiveParticleCount(0);
    ring->RecoveryEffect(1, 4);
    for (int32_t expected : {1, 2, 3, 4, 4}) {
        for (int32_t frame = 0; frame < 17; ++frame)
            Application::Step();
        EXPECT_EQ(shown(), expected);
    }
}
