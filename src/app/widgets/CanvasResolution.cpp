#include "app/widgets/CanvasResolution.h"

#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"

REGISTER(CanvasResolution);

void CanvasResolution::OnFrame()
{
    const Device& screen = Application::Machine();
    if (Canvas* canvas = object->Get<Canvas>())
        canvas->match = screen.width * 9 >= screen.height * 16 ? 1 : 0;
}
