#include "app/rendering/CustomBlurEffect.h"
#include "engine/display/Display.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

// Returns how wide the blurred box is in the picture's middle row.
static int64_t DrawnWidth(int32_t screenWidth)
{
    Application::Machine().width = screenWidth;
    const Ref<Texture> picture = Display::Capture();
    const uint32_t* row = &internal::PixelsOf(*picture).pixels[size_t(picture->height / 2) * picture->width];
    return std::count_if(row, row + picture->width, [](uint32_t pixel) { return (pixel & 0xff) > 128; });
}

TEST(CustomBlurEffect, AStillFollowsTheSizeOfTheWindow)
{
    const Ref<Camera> camera = SceneObject::Create("camera")->Add<Camera>();
    camera->transform->SetPosition({0, 0, -5});
    const Ref<CustomBlurEffect> blur = camera->object->Add<CustomBlurEffect>();
    blur->m_curShader = "Blur";
    blur->Show();
    const Ref<Renderer> box = SceneObject::Create("box")->Add<Renderer>();
    box->mesh = internal::BuiltInMesh("Box");
    box->transform->SetLocalScale({2, 2, 1});
    box->materials = {Material::Create("Unlit")};
    box->Own()->Set("_Color", {1, 0, 0, 1});

    const int64_t width = DrawnWidth(1280);
    EXPECT_GT(width, 100);
    EXPECT_NEAR(DrawnWidth(640), width, 10);
    Application::Machine() = {};
}
