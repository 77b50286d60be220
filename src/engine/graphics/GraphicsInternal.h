#pragma once
#include "engine/math/Math.h"

#include <string>
#include <string_view>
#include <vector>

// What the display needs to know of textures, cameras and meshes.
namespace engine::internal {
// The content of a texture.
struct Pixels {
    // 0xAABBGGRR, row by row from the top. Empty for a stand-in. What is drawn in OnImage doesn't get here.
    std::vector<uint32_t> pixels;

    // A stand-in is drawn as a box of this colour with the texture's name.
    Color color{0x53 / 255.0f, 0x65 / 255.0f, 0x8a / 255.0f, 1};
    bool isStandIn = true;

    // A stand-in with an icon is drawn as that icon, in its colour.
    std::string icon;

    // Whoever changes the pixels must count this up, or the display keeps the old ones.
    uint32_t version = 0;
};

Pixels& PixelsOf(const Texture& texture);

// How a camera projects the world.
struct View {
    explicit View(const Camera& camera);

    // A point is on the screen when x and y lie between -w and w. z is its distance in front of the camera.
    Vec4 Project(Vec3 point) const;

    Vec3 position;
    Vec3 right;
    Vec3 up;
    Vec3 forward;

    // The projected size of what is 1 wide and 1 high at a distance of 1.
    Vec2 scale;

    // True for an orthographic camera, where sizes don't shrink with the distance.
    bool isFlat = false;
};

// The meshes that templates name as "@Box", "@Ball" and so on, without the "@". Null for any other name.
Mesh* BuiltInMesh(std::string_view name);

// The same shape with more faces, for a built-in mesh that is round. Any other mesh is its own answer.
const Mesh& FineMeshOf(const Mesh& mesh);
} // namespace engine::internal
