#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

#include <vector>

// Holds the textures of all materials below it in place, whatever animations do to them.
class ShaderUVLock : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

    Vec2 m_scale{1, 1}, m_offset;
    FIELDS_OF(ShaderUVLock, Component, m_scale, m_offset)

private:
    std::vector<Ref<Material>> m_materials;
};
