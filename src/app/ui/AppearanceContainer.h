#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"

#include <deque>
#include <string>

// One appearance: an object to show, and the listed method that starts its show.
struct AppearObject {
    // Switches the object on and calls the method with the value. Does nothing when the object is gone.
    void Appear() const;

    Ref<SceneObject> m_object;
    std::string m_methodName;
    Value m_value;
};

// Plays appearances one after another.
class AppearanceContainer {
public:
    // Nothing calls these yet, down to the end of the class.
    void Initialize() { Clear(); }

    void Clear();
    void Enqueue(AppearObject entry);

    // Shows the first entry whose object still exists, unless one is playing.
    void Dequeue();

    bool IsPlaying = false;

    // While this is false, the queue neither takes nor shows entries.
    bool IsAlive = true;

private:
    std::deque<AppearObject> m_producerQueue;
};
