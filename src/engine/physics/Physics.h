#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <initializer_list>
#include <optional>

namespace engine {
namespace internal {
struct Shape;
}

struct Collider : Component {
    Vec3 center;
    bool isTrigger = false;
    virtual Bounds WorldBounds() const = 0; // from the transform as it is now; empty while it is not running
    FIELDS_OF(Collider, Component, center, isTrigger)

protected:
    struct Place;
    Bounds BoundsNow() const;

private:
    friend struct Physics;
    virtual internal::Shape InWorld() const = 0;     // what it fills now
    virtual float Reach() const = 0;                 // from its center, unscaled
    bool MayReach(Vec3 point, float distance) const; // a quick look: false when it is too far away
};

struct BoxCollider : Collider {
    Vec3 size{1, 1, 1};
    Bounds WorldBounds() const override;
    FIELDS_OF(BoxCollider, Collider, size)

private:
    internal::Shape InWorld() const override;
    float Reach() const override;
};

struct SphereCollider : Collider {
    float radius = 0.5f;
    Bounds WorldBounds() const override;
    FIELDS_OF(SphereCollider, Collider, radius)

private:
    internal::Shape InWorld() const override;
    float Reach() const override;
};

struct CapsuleCollider : Collider {
    float radius = 0.5f, height = 2;
    int32_t direction = 1; // along x 0, y 1, z 2
    Bounds WorldBounds() const override;
    FIELDS_OF(CapsuleCollider, Collider, radius, height, direction)

private:
    internal::Shape InWorld() const override;
    float Reach() const override;
};

using LayerMask = int32_t; // a bit for each of the 32 layers
inline constexpr LayerMask AllLayers = -1;
// Once at start. `front`: those whose UI is drawn over the rest, topmost last.
void DefineLayers(std::vector<std::pair<int32_t, std::string>> names, std::vector<std::string> front);
int32_t LayerNumber(std::string_view name); // -1 for an unknown name
std::string_view LayerName(int32_t layer);
LayerMask LayersOf(std::initializer_list<std::string_view> names);

struct RayHit {
    Ref<Collider> collider;
    Vec3 point;
    float distance = 0;
};

struct Physics {
    using Found = std::vector<Ref<Collider>>; // the caller's; emptied first, so reuse it
    static void OverlapSphere(Vec3 center, float radius, LayerMask layers, Found& found);
    static void OverlapBox(Vec3 center, Vec3 halfSize, Quat rotation, LayerMask layers, Found& found);
    static std::optional<RayHit> Raycast(Vec3 origin, Vec3 direction, float length, LayerMask layers);
    static std::vector<RayHit> RaycastAll(Vec3 origin, Vec3 direction, float length, LayerMask layers);

private:
    static void Overlap(const internal::Shape& shape, LayerMask layers, Found& found);
    template <class Take>
    static void Cast(Vec3 origin, Vec3 direction, float length, LayerMask layers, Take take);
};
} // namespace engine
