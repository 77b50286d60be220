#include "battle/combat/timers/Timer.h"

#include "battle/combat/timers/TimerManager.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"

#include <algorithm>
#include <cmath>

Timer::Timer(bool useAlways) : m_useAlways(useAlways)
{
    TimerManager::Instance()->Add(this, useAlways);
}

Timer::~Timer()
{
    Release();
}

void Timer::SetTimer(float time, EndOfTimer callback)
{
    m_fields.Init();
    m_fields.m_targetTime = time;
    m_fields.m_registFrame = SyncClock::current->m_currentFrame;
    m_callback = std::move(callback);

    // The timers of pooled objects outlive the clean-up between battles.
    if (m_useAlways)
        TimerManager::Instance()->Add(this, *m_useAlways);
}

void Timer::Start()
{
    m_fields.m_isPause = false;
    m_fields.m_enable = true;
    m_fields.m_elapsedTime = 0;
}

void Timer::Stop()
{
    m_fields.m_isPause = true;
    m_fields.m_enable = false;
    m_fields.m_targetTime = -1;
}

void Timer::Release()
{
    if (TimerManager::IsInstantiated())
        TimerManager::Instance()->Remove(this);
    m_callback = nullptr;
}

void Timer::Update()
{
    if (m_fields.m_isPause || !FloatCompare::LessOrEqualTo(m_fields.m_elapsedTime, m_fields.m_targetTime))
        return;
    m_fields.m_elapsedTime += Delta();
    if (!FloatCompare::GreaterThan(m_fields.m_elapsedTime, m_fields.m_targetTime))
        return;
    m_fields.m_enable = false;
    CallBack();
}

bool Timer::IsStarted() const
{
    return FloatCompare::NotEqual(m_fields.m_targetTime, -1.0f);
}

bool Timer::IsEndOfTime() const
{
    return FloatCompare::GreaterOrEqualTo(m_fields.m_elapsedTime, m_fields.m_targetTime);
}

float Timer::GetRemainTime() const
{
    return IsStarted() ? std::max(m_fields.m_targetTime - m_fields.m_elapsedTime, 0.0f) : 0;
}

float Timer::Delta() const
{
    switch (m_fields.m_type) {
    case TimeType::DeltaTime: return Time::deltaTime();
    case TimeType::UnscaledDeltaTime: return Time::unscaledDeltaTime();
    case TimeType::Engine_DeltaTime: return Clock::Delta();
    case TimeType::Engine_UnscaledDeltaTime: return Clock::UnscaledDelta();
    }
    return 0;
}

// Calls a copy, because the callback may set this timer again or release it.
void Timer::CallBack()
{
    if (const EndOfTimer callback = m_callback)
        callback();
}

// --- Nothing calls these yet ---

void Timer::StopAndCallback()
{
    Stop();
    CallBack();
}

float Timer::elapsedNormalized() const
{
    if (!m_fields.m_enable || FloatCompare::Equal(m_fields.m_targetTime, 0.0f))
        return 0;
    return m_fields.m_elapsedTime / m_fields.m_targetTime;
}
