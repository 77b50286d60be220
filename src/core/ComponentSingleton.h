#pragma once
#include "engine/World.h"

// Base of managers that are components. The one instance is found in the loaded scenes, else made on first use; one
// that was made here outlives the scenes.
template <class T>
class ComponentSingleton : public Component {
public:
    static T* Instance()
    {
        T* instance = s_instance;
        return instance ? instance : FindOrMake();
    }

    static bool IsInstantiated() { return s_instance; } // asks without making one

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

    static inline Ref<T> s_instance; // reads null once it is gone: no restart has to clear it
};
