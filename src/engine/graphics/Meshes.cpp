// The meshes that every file can name.
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Renderer.h"

namespace engine {
namespace {
constexpr float FullTurn = 2 * 3.14159265f;

int32_t AddVertex(Mesh& mesh, Vec3 vertex, Vec3 normal, Vec2 uv)
{
    mesh.vertices.push_back(vertex);
    mesh.normals.push_back(normal);
    mesh.uv.push_back(uv);
    return int32_t(mesh.vertices.size()) - 1;
}

// Seen from outside, the corners go clockwise.
void AddTriangle(Mesh& mesh, int32_t a, int32_t b, int32_t c)
{
    mesh.triangles.insert(mesh.triangles.end(), {a, b, c});
}

void AddQuad(Mesh& mesh, Vec3 middle, Vec3 right, Vec3 up)
{
    const Vec3 normal = Normalize(Cross(up, right));
    const int32_t first = AddVertex(mesh, middle - right - up, normal, {0, 0});
    AddVertex(mesh, middle - right + up, normal, {0, 1});
    AddVertex(mesh, middle + right + up, normal, {1, 1});
    AddVertex(mesh, middle + right - up, normal, {1, 0});
    AddTriangle(mesh, first, first + 1, first + 2);
    AddTriangle(mesh, first, first + 2, first + 3);
}

// One circle of a surface that is turned around the y axis.
struct MeshRing {
    float radius = 0;
    float y = 0;

    // The normal's parts away from the axis and along it.
    Vec2 normal;
};

// Joins the rings, which are listed from the bottom up.
void AddTurned(Mesh& mesh, int32_t sides, const std::vector<MeshRing>& rings)
{
    for (size_t level = 0; level < rings.size(); ++level) {
        const MeshRing& ring = rings[level];
        for (int32_t side = 0; side <= sides; ++side) {
            const Vec3 out{Cos(side * FullTurn / sides), 0, Sin(side * FullTurn / sides)};
            const int32_t here = AddVertex(mesh, out * ring.radius + Vec3{0, ring.y, 0},
                                           Normalize(out * ring.normal.x + Vec3{0, ring.normal.y, 0}),
                                           {float(side) / sides, float(level) / (rings.size() - 1)});
            if (level == 0 || side == 0)
                continue;
            const int32_t below = here - sides - 1;
            if (ring.radius > 0)
                AddTriangle(mesh, below - 1, here - 1, here);
            if (rings[level - 1].radius > 0)
                AddTriangle(mesh, below - 1, here, below);
        }
    }
}

// A ball that is cut in the middle and drawn apart by `length`.
void AddRound(Mesh& mesh, float length, int32_t sides, int32_t bands)
{
    std::vector<MeshRing> rings;
    for (int32_t band = 0; band <= bands; ++band) {
        const float angle = band * (FullTurn / 2 / bands) - FullTurn / 4;
        const Vec2 normal{band == 0 || band == bands ? 0 : Cos(angle), Sin(angle)};
        if (band <= bands / 2)
            rings.push_back({normal.x / 2, (normal.y - length) / 2, normal});
        if (band > bands / 2 || (band == bands / 2 && length > 0))
            rings.push_back({normal.x / 2, (normal.y + length) / 2, normal});
    }
    AddTurned(mesh, sides, rings);
}

void AddTaper(Mesh& mesh, int32_t sides)
{
    constexpr float Bottom = 0.35f;
    constexpr Vec2 Slope{1, Bottom - 0.5f};
    AddTurned(mesh, sides, {{0, -0.5f, {0, -1}}, {Bottom, -0.5f, {0, -1}}});
    AddTurned(mesh, sides, {{Bottom, -0.5f, Slope}, {0.5f, 0.5f, Slope}});
    AddTurned(mesh, sides, {{0.5f, 0.5f, {0, 1}}, {0, 0.5f, {0, 1}}});
}

// Its sides are flat, so that each takes the light differently.
void AddCone(Mesh& mesh)
{
    constexpr int32_t Sides = 7;
    constexpr Vec3 Tip{0, 0.5f, 0};
    const auto corner = [](int32_t i) {
        return Vec3{Cos(i * FullTurn / Sides) / 2, -0.5f, Sin(i * FullTurn / Sides) / 2};
    };
    for (int32_t side = 0; side < Sides; ++side) {
        const Vec3 normal = Normalize(Cross(Tip - corner(side), corner(side + 1) - corner(side)));
        const int32_t first = AddVertex(mesh, corner(side), normal, {float(side) / Sides, 0});
        AddVertex(mesh, Tip, normal, {(side + 0.5f) / Sides, 1});
        AddVertex(mesh, corner(side + 1), normal, {(side + 1.0f) / Sides, 0});
        AddTriangle(mesh, first, first + 1, first + 2);
    }
    AddTurned(mesh, Sides, {{0, -0.5f, {0, -1}}, {0.5f, -0.5f, {0, -1}}});
}

void AddBox(Mesh& mesh)
{
    constexpr float h = 0.5f;
    AddQuad(mesh, {0, 0, -h}, {h, 0, 0}, {0, h, 0});
    AddQuad(mesh, {0, 0, h}, {-h, 0, 0}, {0, h, 0});
    AddQuad(mesh, {-h, 0, 0}, {0, 0, -h}, {0, h, 0});
    AddQuad(mesh, {h, 0, 0}, {0, 0, h}, {0, h, 0});
    AddQuad(mesh, {0, h, 0}, {h, 0, 0}, {0, 0, h});
    AddQuad(mesh, {0, -h, 0}, {h, 0, 0}, {0, 0, -h});
}

// A plane is seen from both sides.
void AddPlane(Mesh& mesh)
{
    AddQuad(mesh, {}, {0.5f, 0, 0}, {0, 0, 0.5f});
    AddQuad(mesh, {}, {0.5f, 0, 0}, {0, 0, -0.5f});
}

struct BuiltInShape {
    std::string_view name;
    float height;
    void (*add)(Mesh&);

    // Null for a shape that has no finer form.
    void (*addFine)(Mesh&) = nullptr;

    Ref<Mesh> mesh;
    Ref<Mesh> fineMesh;

    Mesh* Make(void (*fill)(Mesh&)) const
    {
        Mesh* made = Mesh::Create(std::string(name));
        fill(*made);
        made->bounds = {{}, {0.5f, height / 2, 0.5f}};
        return made;
    }
};

BuiltInShape s_builtInShapes[] = {
    {"Box", 1, AddBox},
    {"Plane", 0, AddPlane},
    {"Cone", 1, AddCone},
    {"Ball", 1, [](Mesh& mesh) { AddRound(mesh, 0, 12, 8); }, [](Mesh& mesh) { AddRound(mesh, 0, 24, 16); }},
    {"Capsule", 2, [](Mesh& mesh) { AddRound(mesh, 1, 12, 6); }, [](Mesh& mesh) { AddRound(mesh, 1, 24, 16); }},
    {"Taper", 1, [](Mesh& mesh) { AddTaper(mesh, 12); }, [](Mesh& mesh) { AddTaper(mesh, 24); }},
};
} // namespace

Mesh* internal::BuiltInMesh(std::string_view name)
{
    BuiltInShape* shape = std::ranges::find(s_builtInShapes, name, &BuiltInShape::name);
    if (shape == std::end(s_builtInShapes))
        return nullptr;
    if (!shape->mesh)
        shape->mesh = shape->Make(shape->add);
    return shape->mesh;
}

const Mesh& internal::FineMeshOf(const Mesh& mesh)
{
    for (BuiltInShape& shape : s_builtInShapes) {
        if (shape.mesh != &mesh || !shape.addFine)
            continue;
        if (!shape.fineMesh)
            shape.fineMesh = shape.Make(shape.addFine);
        return *shape.fineMesh;
    }
    return mesh;
}
} // namespace engine
