#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <vector>

// Resets the texture scale and offset of all materials below it in every frame, so that animations can't move the
// textures. The materials of active objects are collected once, on creation. No template has this component yet.
class ShaderUVLock : public Component {
public:
    void OnCreated() override;
    void OnLateFrame() override; // after the animations, which move the textures in the same frame

    Vec2 m_scale{1, 1};
    Vec2 m_offset; // a fraction of the texture
    FIELDS_OF(ShaderUVLock, Component, m_scale, m_offset)

private:
    std::vector<Ref<Material>> m_materials;
};
