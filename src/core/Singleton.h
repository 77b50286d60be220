#pragma once
#include "engine/Application.h"

#include <utility>

// Base of managers that are no components: made on first use, gone with the restart of the game.
template <class T>
class Singleton {
public:
    static T* Instance() { return s_instance ? s_instance : Make(); }

    static bool IsInstantiated() { return s_instance; } // asks without making one

private:
    static T* Make()
    {
        [[maybe_unused]] static const bool reset =
            Application::OnReset([] { delete std::exchange(s_instance, nullptr); });
        return s_instance = new T;
    }

    static inline T* s_instance = nullptr;
};
