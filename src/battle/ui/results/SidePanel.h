#pragma once
#include "engine/math/Palette.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

// Colours the panel behind a player or a team: the own side is blue and the rival's red, whoever stands on the left.
// Other content may have no panel there.
inline void ColorSidePanel(const SceneObject& plate, bool isMine)
{
    if (Image* panel = plate.Get<Image>())
        panel->color = isMine ? engine::palette::Blue : engine::palette::Red;
}
