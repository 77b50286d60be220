#pragma once
#include "engine/scene/Component.h"

#include <functional>

// Put this on a template to make each copy return to its pool `m_fTime` seconds after activation. The time is unscaled
// when the copy contains an UnscaledTimeParticle.
class ReturnToPool : public Component {
public:
    // Restarts the timer and clears the in-use mark. Return then does nothing, and the timer has no effect, until the
    // component is enabled again.
    void Reset();

    // Calls `callBack` and returns the copy to its pool now. Does nothing unless the copy is marked as in use.
    void Return();

    // Ends the time of the copy's present user: calls `callBack` and clears it, so that it runs only once. An exception
    // from the callback is logged.
    void Tell();

    // Counts those whose time has ended.
    int32_t UserCount() const { return m_userCount; }

    // Counts the time as if the copy had been activated in that frame of the duel.
    void CountFrom(int32_t frame) { resetFrame = frame; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

    float m_fTime = 0; // seconds

    // Tells the user of the copy that the copy has gone back. ObjectPoolManager::GetSceneObject sets this.
    std::function<void()> callBack;
    FIELDS_OF(ReturnToPool, Component, m_fTime)

private:
    float m_elapsedTime = 0; // seconds

    // Marks the copy as in use.
    bool m_isDirty = false;

    bool m_isUnscaledTime = false;

    int32_t m_userCount = 0;

    // The duel frame in which the timer was last restarted.
    int32_t resetFrame = 0;
};
