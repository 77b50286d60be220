#pragma once
#include "engine/scene/World.h"

// The base of managers that are components.
template <class T>
class ComponentSingleton : public Component {
public:
    // Never returns null. When there is no instance yet, or it has been destroyed, looks for an active one in the
    // loaded scenes. Failing that, creates one on a new object that survives scene loads.
    static T* Instance()
    {
        T* instance = s_instance;
        return instance ? instance : FindOrMake();
    }

    // Tells whether Instance has found or created an instance that is still alive. Neither searches nor creates.
    static bool IsInstantiated() { return s_instance; }

private:
    static T* FindOrMake()
    {
        s_instance = World::Find<T>();
        if (!s_instance) {
            SceneObject* object = SceneObject::Create("(singleton) " + std::string(ClassOf<T>().name));
            World::KeepAcrossLoads(object);
            s_instance = object->Add<T>();
        }
        return s_instance;
    }

    // The reference reads as null once the instance is destroyed, so a restart doesn't have to clear it.
    static inline Ref<T> s_instance;
};
