#pragma once
#include "engine/base/Fwd.h"
#include "engine/scene/Component.h"

// Lists the battle's shaders, each with a material that carries it, so that they can be replaced in one place.
class ShaderList : public Component {
public:
    struct ShaderData {
        std::string shaderName;
        Ref<Material> material;
        FIELDS(ShaderData, shaderName, material)
    };

    std::vector<ShaderData> shaderList;
    FIELDS_OF(ShaderList, Component, shaderList)
};
