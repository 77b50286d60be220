#include "core/time/TimerActiveFalse.h"

#include "core/time/Time.h"
#include "engine/scene/SceneObject.h"

REGISTER(TimerActiveFalse);

void TimerActiveFalse::OnFrame()
{
    m_dt += m_useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
    if (time <= m_dt)
        object->SetActive(false);
}
