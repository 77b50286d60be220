#pragma once
#include "engine/base/Assert.h"
#include "engine/system/Application.h"

#include <utility>

// The base of managers that are not components. The instance is created on first use and deleted when the game
// restarts, so don't keep a pointer to it. Use it on the main thread only.
template <class T>
class Singleton {
public:
    // Never returns null. The constructor of T must not call this.
    static T* Instance() { return s_instance ? s_instance : Make(); }

    // Tells whether the instance exists, without creating it.
    static bool IsInstantiated() { return s_instance; }

private:
    static T* Make()
    {
        ASSERT(IsMainThread(), "singletons belong to the main thread");
        ASSERT(!s_isBeingMade, "the constructor asks for the instance that it makes");
        s_isBeingMade = true;
        [[maybe_unused]] static const bool reset = OnReset([] { delete std::exchange(s_instance, nullptr); });
        s_instance = new T;
        s_isBeingMade = false;
        return s_instance;
    }

    static inline T* s_instance = nullptr;
    static inline bool s_isBeingMade = false;
};
