#include "battle/ui/hud/PlaceOverWorld.h"

#include "app/services/GameDefine.h"
#include "battle/combat/ToolsBattle.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

void PlaceOverWorld(Transform& element, Vec3 point)
{
    if (!GameDefine::gameCamera)
        return;
    const Vec3 place = Ombrine::Tools::WorldToScreenPoint(point);

    // On an overlay the place is in pixels, which are that canvas's world positions.
    const Canvas* canvas = element.object->FindAbove<Canvas>();
    if (canvas && canvas->Root()->mode == Canvas::Mode::Overlay)
        element.SetPosition(place);
    else
        element.SetLocalPosition(place);
}
