#include "engine/physics/Physics.h"

#include "engine/base/Log.h"
#include "engine/physics/Layers.h"
#include "engine/scene/RunningList.h"
#include "engine/scene/Transform.h"

namespace engine {
REGISTER(Collider);
REGISTER(BoxCollider);
REGISTER(SphereCollider);
REGISTER(CapsuleCollider);
RUNNING_LIST(Collider);

// A turned box, or all that is within `radius` of a line. A sphere's line is a point.
struct internal::Shape {
    Vec3 center;
    std::array<Vec3, 3> axes{Vec3{1, 0, 0}, Vec3{0, 1, 0}, Vec3{0, 0, 1}};
    Vec3 half;         // of the box, along its axes
    Vec3 line;         // from the center to the line's end
    float radius = -1; // negative: a box
    float reach = 0;   // no point is farther from the center
};

// Where its center is now, and how its object is turned and scaled.
struct Collider::Place : internal::Pose {
    explicit Place(const Collider& collider) : Pose(collider.transform->World())
    {
        position = position + rotation * engine::Scale(scale, collider.center);
        scale = {std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)};
    }
};

namespace {
using internal::Shape;

// What rounding leaves between shapes that touch.
constexpr float Tolerance = 1e-5f;

std::array<float, 3> ToArray(Vec3 v)
{
    return {v.x, v.y, v.z};
}

Vec3 Abs(Vec3 v)
{
    return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}

float Sum(Vec3 v)
{
    return v.x + v.y + v.z;
}

float MaxComponent(Vec3 v)
{
    return std::max({v.x, v.y, v.z});
}

std::array<Vec3, 3> AxesOf(Quat rotation)
{
    return {rotation * Vec3{1, 0, 0}, rotation * Vec3{0, 1, 0}, rotation * Vec3{0, 0, 1}};
}

Vec3 ToBox(const Shape& box, Vec3 vector)
{
    return {Dot(vector, box.axes[0]), Dot(vector, box.axes[1]), Dot(vector, box.axes[2])};
}

Shape MakeBox(Vec3 center, Vec3 half, Quat rotation)
{
    return {.center = center, .axes = AxesOf(rotation), .half = half, .reach = Length(half)};
}

Shape MakeCapsule(Vec3 center, Vec3 line, float radius)
{
    return {.center = center, .line = line, .radius = radius, .reach = Length(line) + radius};
}

// --- Overlaps ---
// By the separating axis theorem: two boxes are apart when one of their faces' or edge pairs' directions shows a gap.
bool BoxesOverlap(const Shape& a, const Shape& b)
{
    const std::array<float, 3> halfA = ToArray(a.half), halfB = ToArray(b.half),
                               between = ToArray(ToBox(a, b.center - a.center));
    float turn[3][3], size[3][3];
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 3; ++j) {
            turn[i][j] = Dot(a.axes[i], b.axes[j]);
            size[i][j] = std::abs(turn[i][j]);
        }
    for (int i = 0; i < 3; ++i) {
        const float reachB = halfB[0] * size[i][0] + halfB[1] * size[i][1] + halfB[2] * size[i][2];
        if (std::abs(between[i]) > halfA[i] + reachB + Tolerance)
            return false;
        const float reachA = halfA[0] * size[0][i] + halfA[1] * size[1][i] + halfA[2] * size[2][i];
        const float distance = between[0] * turn[0][i] + between[1] * turn[1][i] + between[2] * turn[2][i];
        if (std::abs(distance) > reachA + halfB[i] + Tolerance)
            return false;
    }
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 3; ++j) {
            const int i1 = (i + 1) % 3, i2 = (i + 2) % 3, j1 = (j + 1) % 3, j2 = (j + 2) % 3;
            const float reachA = halfA[i1] * size[i2][j] + halfA[i2] * size[i1][j];
            const float reachB = halfB[j1] * size[i][j2] + halfB[j2] * size[i][j1];
            const float distance = between[i2] * turn[i1][j] - between[i1] * turn[i2][j];
            if (std::abs(distance) > reachA + reachB + Tolerance)
                return false;
        }
    return true;
}

// The place on a line, from 0 to 1, that is nearest to a box around the origin. The distance's slope grows along the
// line and is straight between the places where the line crosses a side's plane, so its zero lies between two
// neighbours of those.
float ClosestToBox(Vec3 start, Vec3 line, Vec3 half)
{
    const std::array<float, 3> from = ToArray(start), along = ToArray(line), side = ToArray(half);
    const auto slope = [&](float t) {
        float sum = 0;
        for (int i = 0; i < 3; ++i) {
            const float place = from[i] + along[i] * t;
            sum += along[i] * (place - std::clamp(place, -side[i], side[i]));
        }
        return sum;
    };
    float low = 0, high = 1, lowSlope = slope(0), highSlope = slope(1);
    if (lowSlope >= 0)
        return 0;
    if (highSlope <= 0)
        return 1;
    for (int i = 0; i < 3; ++i)
        for (float plane : {-side[i], side[i]}) {
            const float t = (plane - from[i]) / along[i];
            if (!(t > low && t < high))
                continue;
            const float here = slope(t);
            if (here < 0) {
                low = t;
                lowSlope = here;
            } else {
                high = t;
                highSlope = here;
            }
        }
    return low + (high - low) * (-lowSlope / (highSlope - lowSlope));
}

bool BoxOverlapsCapsule(const Shape& box, const Shape& capsule)
{
    const Vec3 center = ToBox(box, capsule.center - box.center), line = ToBox(box, capsule.line);
    const Vec3 start = center - line, whole = line * 2;
    const Vec3 nearest = start + whole * ClosestToBox(start, whole, box.half);
    const Vec3 outside = Abs(nearest) - box.half;
    const Vec3 gap{std::max(outside.x, 0.0f), std::max(outside.y, 0.0f), std::max(outside.z, 0.0f)};
    const float reach = capsule.radius + Tolerance;
    return SquaredLength(gap) <= reach * reach;
}

// The squared distance between two lines, each given by its center and the way from there to its end.
float SquaredDistance(Vec3 centerA, Vec3 lineA, Vec3 centerB, Vec3 lineB)
{
    const Vec3 between = centerB - centerA;
    const float aa = SquaredLength(lineA), bb = SquaredLength(lineB), ab = Dot(lineA, lineB);
    const float toA = Dot(between, lineA), toB = Dot(between, lineB);
    const auto on = [](float way, float length) { return length > 0 ? std::clamp(way / length, -1.0f, 1.0f) : 0.0f; };
    const float cross = aa * bb - ab * ab;
    float s = cross > 1e-6f * aa * bb ? std::clamp((toA * bb - toB * ab) / cross, -1.0f, 1.0f) : 0;
    const float t = on(ab * s - toB, bb);
    s = on(ab * t + toA, aa);
    return SquaredLength(between + lineB * t - lineA * s);
}

bool CapsulesOverlap(const Shape& a, const Shape& b)
{
    const float reach = a.radius + b.radius + Tolerance;
    return SquaredDistance(a.center, a.line, b.center, b.line) <= reach * reach;
}

bool Overlaps(const Shape& a, const Shape& b)
{
    const float reach = a.reach + b.reach + Tolerance;
    if (SquaredLength(b.center - a.center) > reach * reach)
        return false;
    if (a.radius < 0)
        return b.radius < 0 ? BoxesOverlap(a, b) : BoxOverlapsCapsule(a, b);
    return b.radius < 0 ? BoxOverlapsCapsule(b, a) : CapsulesOverlap(a, b);
}

// --- Rays ---
// How far a ray goes before it enters a shape; none when it misses, or starts inside.
std::optional<float> RaycastBox(const Shape& box, Vec3 origin, Vec3 direction)
{
    const std::array<float, 3> from = ToArray(ToBox(box, origin - box.center)), along = ToArray(ToBox(box, direction));
    const std::array<float, 3> half = ToArray(box.half);
    float in = -INFINITY, out = INFINITY;
    for (int i = 0; i < 3; ++i) {
        if (std::abs(along[i]) < 1e-7f) {
            if (std::abs(from[i]) > half[i])
                return {};
            continue;
        }
        const float a = (-half[i] - from[i]) / along[i], b = (half[i] - from[i]) / along[i];
        in = std::max(in, std::min(a, b));
        out = std::min(out, std::max(a, b));
    }
    if (in <= 0 || in > out)
        return {};
    return in;
}

std::optional<float> RaycastSphere(Vec3 center, float radius, Vec3 origin, Vec3 direction)
{
    const Vec3 way = center - origin;
    const float along = Dot(way, direction);
    const float aside = SquaredLength(way - direction * along), rest = radius * radius - aside;
    if (rest < 0)
        return {};
    return along - std::sqrt(rest);
}

// The round side of a capsule, without its ends.
std::optional<float> RaycastCylinder(const Shape& capsule, Vec3 origin, Vec3 direction)
{
    const float half = Length(capsule.line);
    if (half == 0)
        return {};
    const Vec3 axis = capsule.line / half, way = origin - capsule.center;
    const Vec3 across = direction - axis * Dot(direction, axis), from = way - axis * Dot(way, axis);
    const float a = SquaredLength(across), b = Dot(from, across),
                c = SquaredLength(from) - capsule.radius * capsule.radius;
    const float root = b * b - a * c;
    if (a < 1e-12f || root < 0)
        return {};
    const float distance = (-b - std::sqrt(root)) / a;
    if (std::abs(Dot(way + direction * distance, axis)) > half)
        return {};
    return distance;
}

std::optional<float> RaycastCapsule(const Shape& capsule, Vec3 origin, Vec3 direction)
{
    if (SquaredDistance(capsule.center, capsule.line, origin, {}) <= capsule.radius * capsule.radius)
        return {};
    std::optional<float> nearest;
    for (const std::optional<float>& each :
         {RaycastCylinder(capsule, origin, direction),
          RaycastSphere(capsule.center - capsule.line, capsule.radius, origin, direction),
          RaycastSphere(capsule.center + capsule.line, capsule.radius, origin, direction)})
        if (each && *each > 0 && (!nearest || *each < *nearest))
            nearest = each;
    return nearest;
}

bool IsOn(const Collider& collider, LayerMask layers)
{
    return layers >> (collider.object->layer & 31) & 1;
}
} // namespace

void Physics::Overlap(const Shape& shape, LayerMask layers, Found& found)
{
    found.clear();
    for (Collider* collider : internal::Running<Collider>()) {
        if (!IsOn(*collider, layers) || !collider->MayReach(shape.center, shape.reach + Tolerance))
            continue;
        if (Overlaps(shape, collider->InWorld()))
            found.push_back(collider);
    }
}

// Calls `take` for each collider that the ray hits, in order of creation.
template <class Take>
void Physics::Cast(Vec3 origin, Vec3 direction, float length, LayerMask layers, Take take)
{
    const Vec3 unit = Normalize(direction);
    if (unit == Vec3{})
        return;
    for (Collider* collider : internal::Running<Collider>()) {
        if (!IsOn(*collider, layers))
            continue;
        const Shape shape = collider->InWorld();
        const std::optional<float> distance =
            shape.radius < 0 ? RaycastBox(shape, origin, unit) : RaycastCapsule(shape, origin, unit);
        if (distance && *distance <= length)
            take(RayHit{collider, origin + unit * *distance, *distance});
    }
}

void Physics::OverlapSphere(Vec3 center, float radius, LayerMask layers, Found& found)
{
    Overlap(MakeCapsule(center, {}, std::abs(radius)), layers, found);
}

void Physics::OverlapBox(Vec3 center, Vec3 halfSize, Quat rotation, LayerMask layers, Found& found)
{
    Overlap(MakeBox(center, Abs(halfSize), rotation), layers, found);
}

std::optional<RayHit> Physics::Raycast(Vec3 origin, Vec3 direction, float length, LayerMask layers)
{
    std::optional<RayHit> nearest;
    Cast(origin, direction, length, layers, [&](const RayHit& hit) {
        if (!nearest || hit.distance < nearest->distance)
            nearest = hit;
    });
    return nearest;
}

std::vector<RayHit> Physics::RaycastAll(Vec3 origin, Vec3 direction, float length, LayerMask layers)
{
    std::vector<RayHit> hits;
    Cast(origin, direction, length, layers, [&](const RayHit& hit) { hits.push_back(hit); });
    std::stable_sort(hits.begin(), hits.end(),
                     [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
    return hits;
}

// --- Colliders ---
// Without turning anything: a point of the tree is no farther from the root than all ways down to it together.
bool Collider::MayReach(Vec3 point, float distance) const
{
    float reach = Reach() + Sum(Abs(center));
    const Transform* each = transform;
    for (;; each = each->m_parent) {
        if (each->m_rect.WasSet())
            return true; // its rectangle says where it stands
        reach *= MaxComponent(Abs(each->m_own.scale));
        if (!each->m_parent)
            break;
        reach += Sum(Abs(each->m_own.position));
    }
    reach += distance;
    return SquaredLength(each->m_own.position - point) <= reach * reach;
}

Shape BoxCollider::InWorld() const
{
    const Place place(*this);
    return MakeBox(place.position, Abs(Scale(size, place.scale)) / 2, place.rotation);
}

float BoxCollider::Reach() const
{
    return Length(size) / 2;
}

// It stays round: the largest scale counts. So does a capsule across its axis.
Shape SphereCollider::InWorld() const
{
    const Place place(*this);
    return MakeCapsule(place.position, {}, std::abs(radius) * MaxComponent(place.scale));
}

float SphereCollider::Reach() const
{
    return std::abs(radius);
}

Shape CapsuleCollider::InWorld() const
{
    const Place place(*this);
    const std::array<float, 3> scale = ToArray(place.scale);
    const int axis = std::clamp(direction, 0, 2);
    const float across = std::abs(radius) * std::max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
    const float half = std::max(std::abs(height) * scale[axis] / 2 - across, 0.0f);
    const Vec3 along{axis == 0 ? half : 0, axis == 1 ? half : 0, axis == 2 ? half : 0};
    return MakeCapsule(place.position, place.rotation * along, across);
}

float CapsuleCollider::Reach() const
{
    return std::max(std::abs(height) / 2, std::abs(radius));
}

Bounds Collider::WorldBounds() const
{
    if (!IsRunning())
        return {};
    const Shape shape = InWorld();
    if (shape.radius >= 0)
        return {shape.center, Abs(shape.line) + Vec3{shape.radius, shape.radius, shape.radius}};
    return {shape.center,
            Abs(shape.axes[0]) * shape.half.x + Abs(shape.axes[1]) * shape.half.y + Abs(shape.axes[2]) * shape.half.z};
}

// --- Layers ---
static std::array<std::string, 32> s_layers{"Default"};
static std::vector<std::string> s_front;

void DefineLayers(const std::vector<std::pair<int32_t, std::string_view>>& names, std::vector<std::string> front)
{
    s_layers = {"Default"};
    for (const auto& [layer, name] : names) {
        if (layer >= 0 && layer < 32)
            s_layers[layer] = name;
        else
            Log::Error("There is no layer {} for {}", layer, name);
    }
    s_front = std::move(front);
}

int32_t LayerNumber(std::string_view name)
{
    const auto found = std::find(s_layers.begin(), s_layers.end(), name);
    return found == s_layers.end() || name.empty() ? -1 : static_cast<int32_t>(found - s_layers.begin());
}

std::string_view LayerName(int32_t layer)
{
    return layer >= 0 && layer < 32 ? std::string_view(s_layers[layer]) : "";
}

LayerMask LayersOf(std::initializer_list<std::string_view> names)
{
    uint32_t mask = 0;
    for (std::string_view name : names) {
        const int32_t layer = LayerNumber(name);
        if (layer >= 0)
            mask |= 1u << layer;
        else
            Log::Warning("There is no layer {}", name);
    }
    return static_cast<LayerMask>(mask);
}

int32_t internal::FrontPlace(int32_t layer)
{
    const auto found = std::find(s_front.begin(), s_front.end(), LayerName(layer));
    return found == s_front.end() ? 0 : static_cast<int32_t>(found - s_front.begin()) + 1;
}
} // namespace engine
