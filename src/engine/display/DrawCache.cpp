#include "engine/display/DrawCache.h"

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

namespace engine {
void TellUndrawable(const Object& object, std::string_view reason)
{
    static DrawCache<bool> isTold;
    if (std::exchange(isTold[object], true))
        return;
    isTold.DropDestroyed();
    const auto* component = dynamic_cast<const Component*>(&object);
    Log::Warning("Drawing \"{}\": {}", component ? component->object->name : static_cast<const Asset&>(object).name,
                 reason);
}
} // namespace engine
