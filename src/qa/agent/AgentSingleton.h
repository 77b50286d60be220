#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "engine/system/Application.h"

#include <atomic>

namespace Oru::Helpers {
// Base of the test agent's component. Other threads may ask for it, once the main thread has made it.
template <class T>
class Singleton : public ComponentSingleton<T> {
public:
    static T* Instance()
    {
        if (T* instance = s_instance)
            return instance;
        [[maybe_unused]] static const bool reset = OnReset([] { s_instance = nullptr; }, true);
        return s_instance = ComponentSingleton<T>::Instance();
    }

    void OnDestroyed() override
    {
        if (s_instance == this)
            s_instance = nullptr;
    }

private:
    static inline std::atomic<T*> s_instance = nullptr;
};
} // namespace Oru::Helpers
