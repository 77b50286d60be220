#pragma once
#include "engine/scene/SceneObject.h"

// The component on which a plain object runs its routines. It ends with the engine scene in which it was made.
class SceneRoutineDummy : public Component {
public:
    static constexpr std::string_view ObjectName = "RoutineDummy";

    // Every call makes a new object.
    static Ref<SceneRoutineDummy> GetDummy()
    {
        return SceneObject::Create(std::string(ObjectName))->Add<SceneRoutineDummy>();
    }

    // The runner's routines end at once. Does nothing for null.
    static void Destroy(SceneRoutineDummy* runner)
    {
        if (!runner)
            return;
        runner->StopRoutines();
        engine::Destroy(runner->object);
    }
};
