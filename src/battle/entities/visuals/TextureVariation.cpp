#include "battle/entities/visuals/TextureVariation.h"

REGISTER(TextureInverter);
REGISTER(TextureVariation);
REGISTER(TextureVariationIndex);
