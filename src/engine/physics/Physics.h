#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <initializer_list>
#include <optional>

namespace engine {
namespace internal {
struct Shape;
}

// A shape that the queries of Physics can find, on the layer of its object.
// A collider that is disabled, or whose object is inactive, is never found.
struct Collider : Component {
    // The centre of the shape, in the object's local space.
    Vec3 center;

    // Queries find triggers like any other collider.
    bool isTrigger = false;

    // Returns the bounding box for the transform as it is now. The box is empty while the collider is not running.
    Bounds WorldBounds() const;

    FIELDS_OF(Collider, Component, center, isTrigger)

protected:
    // The position of the centre, the rotation and the scale, in world space.
    struct Place;

private:
    friend struct Physics;

    // Returns the shape in world space.
    virtual internal::Shape InWorld() const = 0;

    // Returns the radius of a bounding sphere around `center`, before scaling.
    virtual float Reach() const = 0;

    // A cheap broad-phase test. Returns false only when the whole shape is farther than `distance` from the point.
    bool MayReach(Vec3 point, float distance) const;
};

// A box that turns and scales with its object.
struct BoxCollider : Collider {
    Vec3 size{1, 1, 1}; // the whole extent, in local space

    FIELDS_OF(BoxCollider, Collider, size)

private:
    internal::Shape InWorld() const override;
    float Reach() const override;
};

// A sphere. It stays round under an uneven scale, of which the largest component counts.
struct SphereCollider : Collider {
    float radius = 0.5f; // in local space

    FIELDS_OF(SphereCollider, Collider, radius)

private:
    internal::Shape InWorld() const override;
    float Reach() const override;
};

// A cylinder with round ends. Its radius grows with the larger of the two scales across its axis.
struct CapsuleCollider : Collider {
    float radius = 0.5f; // in local space

    // The height includes both ends. At twice the radius or less, the capsule is a sphere.
    float height = 2;

    // The local axis that the capsule lies along: 0 is x, 1 is y and 2 is z.
    int32_t direction = 1;

    FIELDS_OF(CapsuleCollider, Collider, radius, height, direction)

private:
    internal::Shape InWorld() const override;
    float Reach() const override;
};

// A set of layers, with one bit for each of the 32.
using LayerMask = int32_t;
inline constexpr LayerMask AllLayers = -1;

// Names the layers, replacing all earlier names. Call it once at the start. Layer 0 is "Default" unless it is named.
// The UI on the layers in `front` is drawn and hit above all other UI, with the last of them on top.
void DefineLayers(const std::vector<std::pair<int32_t, std::string_view>>& names, std::vector<std::string> front);

// Returns -1 for an unknown name.
int32_t LayerNumber(std::string_view name);

// Returns an empty name for a layer that has none.
std::string_view LayerName(int32_t layer);

// An unknown name is left out of the mask, with a warning.
LayerMask LayersOf(std::initializer_list<std::string_view> names);

// The place where a ray enters a collider.
struct RayHit {
    Ref<Collider> collider;
    Vec3 point;

    // The distance from the ray's origin to `point`.
    float distance = 0;
};

// Queries for colliders, in world space. They see the transforms as they are at the call, and test the exact shapes
// rather than their bounding boxes. There is no rigid-body simulation and no navigation mesh.
struct Physics {
    // The caller's buffer for results. A query clears it first, so it can be reused without allocating.
    using Found = std::vector<Ref<Collider>>;

    // Find the colliders that overlap or touch the shape. They come in the order in which they were created, which
    // fights rely on to break ties the same way on every machine.
    static void OverlapSphere(Vec3 center, float radius, LayerMask layers, Found& found);
    static void OverlapBox(Vec3 center, Vec3 halfSize, Quat rotation, LayerMask layers, Found& found);

    // Returns the nearest hit within `length`. A ray does not hit a collider that it starts in.
    // `direction` need not be normalised; a zero direction hits nothing.
    static std::optional<RayHit> Raycast(Vec3 origin, Vec3 direction, float length, LayerMask layers);

    // Like Raycast, but returns all hits, sorted by distance and then by the order of creation.
    static std::vector<RayHit> RaycastAll(Vec3 origin, Vec3 direction, float length, LayerMask layers);

private:
    static void Overlap(const internal::Shape& shape, LayerMask layers, Found& found);

    template <class Take>
    static void Cast(Vec3 origin, Vec3 direction, float length, LayerMask layers, Take take);
};
} // namespace engine
