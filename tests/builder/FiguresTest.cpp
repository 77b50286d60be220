#include "builder/content/Bundles.h"
#include "builder/content/Figures.h"
#include "builder/content/Steps.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Renderer.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "startup/FirstScene.h"
#include "tests/engine/TestFolder.h"

#include <gtest/gtest.h>

namespace {
// The height of the lowest vertex of trousers and shoes.
float LowestPointOfLegs(const SceneObject& figure)
{
    float lowest = 1e9f;
    for (const char* leg : {"Bip001 L Calf", "Bip001 R Calf"}) {
        for (const Ref<Renderer>& shape : figure.transform->FindBelow(leg)->object->FindAllBelow<Renderer>()) {
            const Transform& place = *shape->transform;
            const float origin = place.Position().y;
            const Vec3 rise{place.VectorToWorld({1, 0, 0}).y, place.VectorToWorld({0, 1, 0}).y,
                            place.VectorToWorld({0, 0, 1}).y};
            for (const Vec3& vertex : shape->mesh->vertices)
                lowest = std::min(lowest, origin + Dot(rise, vertex));
        }
    }
    return lowest;
}

// The engine blends the angles between keys, which can push a foot through the floor although every pose stands on it.
TEST(Figures, NoClipSinksIntoTheGroundOrMovesTheRoot)
{
    const builder::Draft draft = builder::ReadContent("content");
    const TestFolder folder;
    builder::WriteLooseAssets(draft, folder.path);
    Application::Start({.content = folder.path, .headless = true});
    NameLayers();

    int32_t clips = 0;
    for (const auto& [key, clip] : draft.assets) {
        if (!clip.path.starts_with(builder::Figures::ClipPath("")))
            continue;
        ++clips;
        Json tree = {{"like", "@" + builder::Figures::FigurePath("Ash")}};
        tree["components"].push_back({{"type", "Animator"}, {"clips", {{"Clip", "@" + clip.path}}}});
        SceneObject* figure = Instantiate(Template::Read(tree, "Figure"));
        float lowest = 1e9f;
        for (int32_t frame = 0; frame < clip.json.at("frames"); ++frame) {
            figure->Get<Animator>()->Update(1 / 30.0f);
            lowest = std::min(lowest, LowestPointOfLegs(*figure));
        }
        EXPECT_GT(lowest, -0.06f) << clip.path;
        EXPECT_EQ(figure->transform->FindBelow("Bip001")->Position(), (Vec3{0, 0.9f, 0})) << clip.path;
        DestroyNow(figure);
    }
    EXPECT_GT(clips, 0);
}
} // namespace
