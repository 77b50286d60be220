#include "battle/skillfx/render/MaterialEffects.h"
#include "battle/skillfx/render/SkillEffectTweenShaderParam.h"
#include "engine/graphics/Renderer.h"

#include <gtest/gtest.h>

// An actor with the renderers "Body" and "Hair", which both wear "Skin".
class RenderEffects : public testing::Test {
protected:
    RenderEffects()
    {
        SceneObject* object = SceneObject::Create("Actor");
        object->SetActive(false);
        m_actor = object->Add<Actor>();
        for (const char* name : {"Body", "Hair"})
            SceneObject::Create(name, object->transform)->Add<Renderer>()->materials = {Named("Skin")};
        m_actor->SetRenderer(object->FindAllBelow<Renderer>(Which::All));
    }

    static Material* Named(std::string name)
    {
        Material* material = Material::Create("Character");
        material->name = std::move(name);
        return material;
    }

    // The effect runs from 0.2 to 0.6.
    template <class Effect>
    Effect* Start()
    {
        Effect* effect = SceneObject::Create("Effect", m_actor->transform)->Add<Effect>();
        effect->m_fStartFrame = 2;
        effect->m_fEndFrame = 6;
        effect->Initialize(10);
        effect->Run();
        return effect;
    }

    std::string Worn() const
    {
        std::string names;
        for (const Renderer* renderer : m_actor->materials.m_renderers) {
            for (const Material* material : renderer->materials)
                names += material->name + " ";
            names += "|";
        }
        return names;
    }

    Vec4 OnBody(std::string_view property) const
    {
        return m_actor->materials.m_renderers[0]->materials[0]->Get(property);
    }

    Ref<Actor> m_actor;
};

TEST_F(RenderEffects, ChangedMaterialsComeBackBeneathThePushedOnes)
{
    auto* effect = Start<SkillEffectChangeMaterial>();
    effect->m_materials = {Named("Gold")};
    effect->StartEffect();
    m_actor->materials.PushMaterial(Named("Ice"), "Ice");

    // A rollback crosses the start once more.
    effect->StartEffect();
    EXPECT_EQ(Worn(), "Gold Ice |Gold Ice |");
    effect->EndEffect();
    EXPECT_EQ(Worn(), "Skin Ice |Skin Ice |");
    m_actor->materials.RemoveMaterial("Ice");
    EXPECT_EQ(Worn(), "Skin |Skin |");
}

TEST_F(RenderEffects, ANamedRendererKeepsItsLastEntry)
{
    auto* effect = Start<SkillEffectChangeMaterial>();
    effect->eachRenerer = true;
    effect->m_isKeepMaterial = true;
    effect->m_eachRendererData = {{"Hair", {Named("Red")}}, {"Cape", {Named("Silk")}}, {"Hair", {Named("Gold")}}};
    effect->StartEffect();
    effect->EndEffect();
    EXPECT_EQ(Worn(), "Skin |Gold |");
}

TEST_F(RenderEffects, AChangeOfOneRendererLeavesTheOthersAlone)
{
    const auto dress = [&](const char* renderer, const char* material) {
        auto* effect = Start<SkillEffectChangeMaterial>();
        effect->eachRenerer = true;
        effect->m_eachRendererData = {{renderer, {Named(material)}}};
        effect->PreLoad();
        return effect;
    };
    SkillEffectChangeMaterial* gold = dress("Hair", "Gold");
    SkillEffectChangeMaterial* steel = dress("Body", "Steel");
    gold->StartEffect();
    steel->StartEffect();
    EXPECT_EQ(Worn(), "Steel |Gold |");
    gold->EndEffect();
    EXPECT_EQ(Worn(), "Steel |Skin |");
    steel->EndEffect();
    EXPECT_EQ(Worn(), "Skin |Skin |");
}

// A change of the body leaves the old one there, switched off.
TEST_F(RenderEffects, TheRimOfANewBodyIsRecoloured)
{
    m_actor->object->SetActive(true);
    auto* effect = Start<SkillEffectChangeRimColor>();
    effect->m_targetNode = "Body";
    effect->m_power = 3;
    effect->StartEffect();
    effect->EndEffect();

    m_actor->transform->Find("Body")->object->SetActive(false);
    Renderer* body = SceneObject::Create("Body", m_actor->transform)->Add<Renderer>();
    body->materials = {Named("Skin")};
    body->transform->SetSiblingIndex(0);
    effect->StartEffect();
    EXPECT_EQ(body->materials[0]->Get("_RimPower").x, 3);
}

TEST_F(RenderEffects, TheRimComesBackWithoutItsPower)
{
    m_actor->materials.SetDefaultRimLightData({1, 0, 0, 1}, 2, 3);
    auto* effect = Start<SkillEffectChangeRimColor>();
    effect->m_targetNode = "Body";
    effect->m_width = 7;
    const Ref<Material> sharedGlow = Material::Create("Overlay");
    m_actor->materials.PushMaterial(sharedGlow, "Glow");
    effect->StartEffect();
    effect->StartEffect();
    EXPECT_EQ(OnBody("_RimWidth").x, 7);
    EXPECT_FALSE(sharedGlow->Has("_RimWidth"));
    effect->EndEffect();
    EXPECT_EQ(OnBody("_RimColor"), (Vec4{1, 0, 0, 1}));
    EXPECT_EQ(OnBody("_RimWidth").x, 2);
    EXPECT_EQ(OnBody("_RimPower").x, 0);
}

TEST_F(RenderEffects, ATweenHoldsItsValuesOutsideItsSpan)
{
    auto* effect = Start<SkillEffectTweenShaderParam>();
    effect->m_paramName = "_Opacity";
    effect->m_startFloat = 1;
    effect->m_endFloat = 3;
    for (const auto& [time, value] : {std::pair{0.1f, 1.0f}, {0.3f, 1.5f}, {0.4f, 2.0f}, {0.9f, 3.0f}}) {
        effect->UpdateEffect(time);
        EXPECT_NEAR(OnBody("_Opacity").x, value, 1e-5f) << "at " << time;
    }
    effect->Cancel();
    effect->UpdateEffect(0.9f);
    EXPECT_EQ(OnBody("_Opacity").x, 1);
}
