#include "../WithSkills.h"

TEST(SkillEffectBase, TurnsTimesIntoCalls)
{
    struct Case {
        const char* what;
        float startFrame;
        float endFrame;
        std::vector<float> times;
        const char* calls;
    };

    const Case cases[] = {
        {"unset frames span the pass", -1, -1, {0, 0.5f, 1, 1}, "SUE"},
        {"nothing before the start", 5, 8, {0, 0.4f, 0.5f, 0.6f, 0.8f}, "SUE"},
        {"equal frames end one update later", 5, 5, {0.5f, 0.6f}, "SE"},
        {"a jump over the whole effect still starts it", 2, 3, {0, 0.9f, 0.95f}, "SE"},
        {"a time that stands still at the start", 5, 8, {0.5f, 0.5f, 0.5f}, "S"},
        {"an end beyond the timeline", 0, 20, {0, 0.5f, 1}, "SUU"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        TracingEffect* effect = SceneObject::Create("Effect")->Add<TracingEffect>();
        effect->m_fStartFrame = c.startFrame;
        effect->m_fEndFrame = c.endFrame;
        effect->Initialize(10);
        effect->Run();
        for (const float time : c.times)
            effect->UpdateEffect(time);
        EXPECT_EQ(effect->trace, c.calls);
    }
}

TEST(SkillEffectBase, ASkippedEffectStaysEnded)
{
    TracingEffect* effect = SceneObject::Create("Effect")->Add<TracingEffect>();
    effect->Initialize(10);
    effect->Cancel();
    effect->Cancel();
    effect->IsSkip = true;
    effect->Run();
    effect->UpdateEffect(0);
    EXPECT_EQ(effect->trace, "E");
}
