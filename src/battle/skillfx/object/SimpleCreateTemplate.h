#pragma once
#include "core/pool/PooledCopy.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Shows a pooled copy of a template at a place, for projectiles and moving skill objects. It has no timeline: a copy
// that a projectile shows stays there until its own ReturnToPool, so give the template one.
class SimpleCreateTemplate : public Component {
public:
    // Takes a copy unless one is held, puts it at `place` if that is not null, and starts it over.
    void Run(const Transform* place);

    // Gives the copy back to the pool.
    void Stop();

    // Destroys the copy.
    void Release();

    Ref<SceneObject> m_objTemplate;
    Vec3 m_localOffset; // metres from the place, in its space

    // The name of the spawn point, for an ObjectSkillMove.
    std::string m_target;

    FIELDS_OF(SimpleCreateTemplate, Component, m_objTemplate, m_localOffset, m_target)

private:
    PooledCopy m_createdObject;
};
