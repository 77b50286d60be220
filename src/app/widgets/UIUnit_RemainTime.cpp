#include "app/widgets/UIUnit_RemainTime.h"

#include "core/time/DateTimeExts.h"
#include "core/time/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_RemainTime);

void UIUnit_RemainTime::SetData(Then<> finished, DateTime target)
{
    onFinishTime = std::move(finished);
    m_targetTime = target;
    m_UpdateTimer = !DateTimeExts::IsTimePassed(target);
    object->SetActive(m_UpdateTimer);
    if (m_UpdateTimer)
        Refresh();
}

void UIUnit_RemainTime::OnFrame()
{
    if (!m_UpdateTimer)
        return;
    m_fTime += Time::deltaTime();
    if (m_fTime < 1)
        return;
    m_fTime = 0;
    Refresh();
}

void UIUnit_RemainTime::Refresh()
{
    if (!DateTimeExts::IsTimePassed(m_targetTime)) {
        m_txtRemainTime->text = DateTimeExts::GetCommonRemainTime(DateTimeExts::GetRemainTime(m_targetTime));
        return;
    }

    // The callback comes last, so that it can start the next countdown.
    m_UpdateTimer = false;
    object->SetActive(false);
    onFinishTime();
}
