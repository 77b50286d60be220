#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

TEST(RendererTest, TakesItsOwnMaterialWithIt)
{
    for (const bool isActive : {true, false}) {
        SCOPED_TRACE(isActive);
        SceneObject* box = SceneObject::Create("Box");
        box->SetActive(isActive);
        const Ref<Renderer> renderer = box->Add<Renderer>();
        const Ref<Material> shared = Material::Create("Plain");
        renderer->materials = {shared};
        const Ref<Material> own = renderer->Own();
        Destroy(box);
        Application::Step();
        EXPECT_FALSE(own);
        EXPECT_TRUE(shared);
    }
}
