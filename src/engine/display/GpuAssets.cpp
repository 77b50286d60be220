#include "engine/display/GpuAssets.h"

#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Renderer.h"

#include <cstring>

namespace engine {
namespace {
struct MeshVertex {
    Vec3 position;
    Vec3 normal;
    Vec2 uv;
};

template <class T>
bool HaveSameBytes(const std::vector<T>& a, const std::vector<T>& b)
{
    return a.size() == b.size() && (a.empty() || std::memcmp(a.data(), b.data(), a.size() * sizeof(T)) == 0);
}

// Leaves out the triangles that name a vertex which the mesh doesn't have.
std::vector<uint32_t> ValidIndices(const Mesh& mesh)
{
    std::vector<uint32_t> indices;
    for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        const std::span<const int32_t> corners(&mesh.triangles[i], 3);
        if (std::ranges::all_of(corners, [&](int32_t index) { return size_t(index) < mesh.vertices.size(); }))
            indices.insert(indices.end(), corners.begin(), corners.end());
    }
    return indices;
}

// The normals of a mesh that has none: each is the mean of the faces around its vertex.
std::vector<Vec3> SmoothNormals(const Mesh& mesh, const std::vector<uint32_t>& indices)
{
    std::vector<Vec3> normals(mesh.vertices.size());
    for (size_t i = 0; i < indices.size(); i += 3) {
        const Vec3 first = mesh.vertices[indices[i]];
        const Vec3 face = Cross(mesh.vertices[indices[i + 1]] - first, mesh.vertices[indices[i + 2]] - first);
        for (size_t corner = i; corner < i + 3; ++corner)
            normals[indices[corner]] = normals[indices[corner]] + face;
    }
    return normals;
}

std::vector<uint32_t> PremultipliedFromBottom(const Texture& texture)
{
    const std::vector<uint32_t>& pixels = internal::PixelsOf(texture).pixels;
    std::vector<uint32_t> result;
    result.reserve(pixels.size());
    for (int32_t y = texture.height - 1; y >= 0; --y) {
        for (const uint32_t pixel : std::span(pixels).subspan(size_t(y) * texture.width, texture.width)) {
            const uint32_t alpha = pixel >> 24;
            const auto channel = [&](int32_t shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
            result.push_back(alpha == 255 ? pixel : alpha << 24 | channel(16) | channel(8) | channel(0));
        }
    }
    return result;
}
} // namespace

bool GpuAssets::MeshCopy::Equals(const Mesh& mesh) const
{
    return HaveSameBytes(vertices, mesh.vertices) && HaveSameBytes(normals, mesh.normals) &&
           HaveSameBytes(uv, mesh.uv) && HaveSameBytes(triangles, mesh.triangles);
}

void GpuAssets::MeshCopy::Upload(const Mesh& mesh)
{
    vertices = mesh.vertices;
    normals = mesh.normals;
    uv = mesh.uv;
    triangles = mesh.triangles;

    const std::vector<uint32_t> indices = ValidIndices(mesh);
    const std::vector<Vec3> usedNormals = normals.size() == vertices.size() ? normals : SmoothNormals(mesh, indices);
    std::vector<MeshVertex> packed;
    for (size_t i = 0; i < vertices.size(); ++i)
        packed.push_back({vertices[i], usedNormals[i], i < uv.size() ? uv[i] : Vec2{}});
    geometry.SetVertices(std::as_bytes(std::span(packed)), GL_STATIC_DRAW);
    geometry.SetIndices(indices);
    hasTriangles = !indices.empty();
}

const gl::Geometry* GpuAssets::GeometryOf(const Mesh& mesh)
{
    MeshCopy& copy = m_meshes[mesh];
    if (std::exchange(copy.comparedIn, m_frame) != m_frame && !copy.Equals(mesh))
        copy.Upload(mesh);
    if (copy.hasTriangles)
        return &copy.geometry;
    TellUndrawable(mesh, "the mesh has no triangles");
    return nullptr;
}

gl::Image& GpuAssets::ImageOf(const Texture& texture)
{
    const internal::Pixels& pixels = internal::PixelsOf(texture);
    TextureCopy& copy = m_textures[texture];
    if (copy.width == texture.width && copy.height == texture.height && copy.version == pixels.version)
        return copy.image;
    copy.width = texture.width;
    copy.height = texture.height;
    copy.version = pixels.version;
    const bool hasPixels = pixels.pixels.size() == size_t(texture.width) * texture.height;
    copy.image.SetPixels(texture.width, texture.height, hasPixels ? PremultipliedFromBottom(texture).data() : nullptr);
    return copy.image;
}

void GpuAssets::BeginFrame()
{
    ++m_frame;
    m_meshes.DropDestroyed();
    m_textures.DropDestroyed();
}
} // namespace engine
