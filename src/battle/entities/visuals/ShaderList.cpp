#include "battle/entities/visuals/ShaderList.h"

#include "engine/graphics/Material.h"

REGISTER(ShaderList);
