#include "app/startup/ScenePatchCanvas.h"

#include "core/diagnostics/NotBuilt.h"

bool ScenePatchCanvas::SetProgress(float)
{
    return NotBuilt("ScenePatchCanvas::SetProgress", false);
}
