#pragma once
#include "battle/Fwd.h"
#include "battle/entities/base/IEntityInitializer.h"
#include "battle/entities/base/Part.h"
#include "battle/entities/traits/TypeDictionary.h"
#include "data/model/fighters/EntityID.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <memory>

// Anything that takes part in a battle and can get messages: fighters, pets, teams, cameras, the moving wall.
// The battle's managers step entities by hand. Only cameras use the engine's frame hooks.
class BaseEntity : public Component {
public:
    // Returns the earliest registered entity with this id, or null. Entities are found from their first activation to
    // their destruction, also while they are off.
    static BaseEntity* Find(int64_t id);

    // These return the mean position. Null entries don't count, and nothing gives the zero vector.
    static Vec3 GetCenterPosition(std::span<const Ref<BaseEntity>> entities);
    static Vec3 GetCenterPosition(std::span<const Ref<const Transform>> transforms);
    static Vec3 GetCenterPosition(const BaseEntity* firstEntity, const BaseEntity* secondEntity);

    void SetInitializer(std::unique_ptr<IEntityInitializer> init) { m_initializer = std::move(init); }

    // Runs the initializer's steps, if there is one. Overrides form the entity's id from `uid`.
    virtual void Initialize(int32_t uid);

    virtual bool CheckAttribute(std::span<const std::string>) const { return true; }

    // Returns true when the message was consumed.
    virtual bool HandleMessage(const Telegram&) { return false; }

    virtual void SetRenderer(std::span<const Ref<Renderer>>) {}

    virtual int32_t identifierHash() const { return m_identifier; }

    virtual Ombrine::Trait::TypeDictionary& traits() { return m_traits; }

    int64_t entityID() const { return m_guid.value(); }

    int64_t groupID() const { return m_group.value(); }

    int32_t groupIndex() const { return m_group.index(); }

    // These are in world space.
    Vec3 position() const;
    Quat rotation() const;

    float boundRadius() const { return m_boundRadius; }

    float constraintRadius() const { return m_constraintRadius; }

    // Also sets the constraint radius, to two thirds of the value.
    void SetBoundRadius(float value);

    // Lists an entity of the same side once for each of its colliders within the radius. The next call reuses the list.
    const std::vector<Ref<BaseEntity>>& GetNeighborEntitiesInGroup(float radius);

    void OnCreated() override;
    void OnDestroyed() override;

    // Nothing calls this yet.
    void SetIdentifier(std::string_view id) { m_identifier = Hash(id); }

    // These hide the members of Component, which would let anyone move and switch an entity that is const.
    Part<SceneObject, SceneObject*> object;
    Part<Transform, Transform*> transform;

    EntityID m_guid;

    // The side. Groups are only compared for equality.
    EntityID m_group;

    float boundHeight = 0;
    Bounds bounds;

    FIELDS_OF(BaseEntity, Component)

protected:
    std::unique_ptr<IEntityInitializer> m_initializer;
    float m_boundRadius = 0;
    float m_constraintRadius = 0;

private:
    void OnAttached() override;

    Ombrine::Trait::TypeDictionary m_traits;
    std::vector<Ref<BaseEntity>> neighbors;
    int32_t m_identifier = 0;
};
