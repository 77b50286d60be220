#include "app/rendering/LightingAnimators.h"
#include "engine/graphics/Lighting.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

TEST(LightingAnimators, WriteOnlyWhenTheirOwnValuesChange)
{
    Lighting& scene = Lighting::Now();
    scene.fog = true;
    scene.fogEnd = 95;
    SceneObject* stage = SceneObject::Create("Stage");
    AmbientColorAnim* ambient = stage->Add<AmbientColorAnim>();
    FogAnim* fog = stage->Add<FogAnim>();
    Application::Step();
    EXPECT_EQ(scene.fogEnd, 95);

    scene.fogEnd = 40;
    ambient->Intensity = 3;
    Application::Step();
    EXPECT_EQ(scene.ambientIntensity, 3);
    EXPECT_EQ(scene.fogEnd, 40);

    fog->OnOff = false;
    Application::Step();
    EXPECT_FALSE(scene.fog);
}
