#pragma once
#include "engine/scene/Component.h"

#include <functional>

// Receives the platform's answers and hands each to its handler. It survives scene loads, and a second one destroys
// itself.
class VQSceneObject : public Component {
public:
    // An answer that can't be read or whose handler fails is logged and dropped.
    void Callback(std::string res);

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS_OF(VQSceneObject, Component)
    METHODS(VQSceneObject, Callback)
};

namespace VelquorS::Internal {
class CallbackMessage;

// The handlers that wait for the platform, by number. They survive a restart of the game.
struct CallbackManager {
    using OnResponse = std::function<void(const CallbackMessage&)>;

    // Returns 0, which tells the platform that nobody waits, for an empty handler.
    static int32_t AddHandler(OnResponse handler);
    static void RemoveHandler(int32_t handlerNum);

    // Returns a copy, so that the handler may remove itself. Throws for a number other than 0 that has no handler.
    static OnResponse GetHandler(int32_t handlerNum);

    // Returns a number that was never given before. Any thread may call it.
    static int32_t GetetHandlerNum();

    // Finds or creates the receiver.
    static VQSceneObject* VelquorSceneObject();
    static void SetVelquorSceneObject(VQSceneObject* value);
};
} // namespace VelquorS::Internal
