#pragma once
#include "engine/display/DrawCache.h"
#include "engine/display/Gl.h"

#include <vector>

namespace engine {
// The driver's copies of meshes and textures. Each is made when it is first drawn, and again after it has changed.
class GpuAssets {
public:
    // The attributes are position, normal and uv. Returns null, and logs once, for a mesh without triangles.
    const gl::Geometry* GeometryOf(const Mesh& mesh);

    // A texture without pixels gives an image of its size with undefined content, to draw into.
    gl::Image& ImageOf(const Texture& texture);

    // Lets go of the copies of destroyed assets, and looks for changes in meshes again.
    void BeginFrame();

private:
    struct MeshCopy {
        gl::Geometry geometry{3, 3, 2};

        // Meshes don't tell of changes, so the copy is compared with them once in a frame.
        std::vector<Vec3> vertices;
        std::vector<Vec3> normals;
        std::vector<Vec2> uv;
        std::vector<int32_t> triangles;
        uint64_t comparedIn = 0;

        bool hasTriangles = false;

        bool Equals(const Mesh& mesh) const;
        void Upload(const Mesh& mesh);
    };

    struct TextureCopy {
        gl::Image image;
        int32_t width = -1;
        int32_t height = -1;
        uint32_t version = 0;
    };

    DrawCache<MeshCopy> m_meshes;
    DrawCache<TextureCopy> m_textures;
    uint64_t m_frame = 1;
};
} // namespace engine
