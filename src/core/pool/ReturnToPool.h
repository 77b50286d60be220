#pragma once
#include "engine/Component.h"

#include <functional>

// On a template: its copies go back to the pool by themselves after a while.
class ReturnToPool : public Component {
public:
    void Reset();  // the time starts over
    void Return(); // now, if it is out
    void Tell();   // calls the callback, once

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

    float m_fTime = 0;              // seconds
    std::function<void()> callBack; // of whoever took the copy
    FIELDS_OF(ReturnToPool, Component, m_fTime)

private:
    float m_elapsedTime = 0;
    bool m_isDirty = false; // out of the pool
    bool m_isUnscaledTime = false;
    int32_t resetFrame = 0; // of the duel
};
