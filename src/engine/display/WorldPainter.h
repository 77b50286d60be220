#pragma once
#include "engine/display/EffectShapes.h"
#include "engine/display/Gl.h"
#include "engine/display/Surface.h"

namespace engine {
class GpuAssets;

// Draws what one camera sees into the current target: solids, their outlines, the sky, shadows, what is blended, and
// effects, in this order.
class WorldPainter {
public:
    explicit WorldPainter(GpuAssets& assets);

    // With `isFine`, round meshes always have their many faces; otherwise only in a close-up.
    void Paint(const Camera& camera, bool isFine);

private:
    // Where a mesh's origin and axes lie in the world.
    struct Basis {
        Vec3 origin;
        Vec3 x{1, 0, 0};
        Vec3 y{0, 1, 0};
        Vec3 z{0, 0, 1};

        static Basis Of(const Transform& transform);

        Vec3 At(Vec3 point) const { return origin + x * point.x + y * point.y + z * point.z; }

        bool IsMirrored() const { return Dot(Cross(x, y), z) < 0; }
    };

    // One mesh to draw.
    struct Piece {
        const gl::Geometry* geometry = nullptr;
        Basis basis;
        Vec3 extents;
        Surface surface;
        float distance = 0;

        // Decides among pieces that are equally far away.
        size_t order = 0;
    };

    // The uniforms of the world's shaders.
    struct Numbers {
        std::array<Vec4, 3> toWorld;
        std::array<Vec4, 4> toScreen;
        Vec4 color;
        Vec4 tint;
        Vec4 rim;
        Vec4 uv;
        Vec4 eye;
        Vec4 toSun;
        Vec4 sun;
        Vec4 ambient;
        Vec4 fogColor;
        Vec4 fog;
        std::array<Vec4, 3> toNormal;

        std::span<const Vec4> All() const { return {toWorld.data(), sizeof(Numbers) / sizeof(Vec4)}; }
    };

    void SetProjection(const Camera& camera, const internal::View& view);
    void SetLighting();
    void Clear(const Camera& camera);
    void Collect(const Camera& camera, const internal::View& view);
    void AddPiece(const Renderer& renderer, const internal::View& view);

    void DrawSolids();
    void DrawOutlines();
    void DrawSky(const internal::View& view);
    void DrawShadows(const Camera& camera);
    void DrawShadowsBelow(const Transform& transform, const Surface& shade);
    void DrawBlended();
    void DrawEffects(const Camera& camera, const internal::View& view);
    void DrawEffectShapes();
    void Draw(const gl::Geometry& geometry, const Basis& basis, const Surface& surface);

    GpuAssets& m_assets;

    // By Surface::Shading, first without a texture and then with one.
    std::array<gl::Program, 6> m_meshPrograms;
    gl::Program m_effectProgram;
    gl::Program m_skyProgram;
    gl::Geometry m_effectGeometry{3, 4};
    EffectShapes m_effects;

    // These hold for the camera that is drawing.
    Numbers m_numbers;
    bool m_isFine = false;
    bool m_isMirrored = false;
    std::vector<Piece> m_solids;
    std::vector<Piece> m_blended;

    // What the shadows of the last camera wrote into the stencil buffer.
    uint8_t m_shadowMark = 0;
};
} // namespace engine
