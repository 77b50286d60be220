#include "battle/skillfx/cutscene/SimpleObjectTrack.h"

#include "battle/skillfx/cutscene/SimpleCutscene.h"

REGISTER(SimpleObjectTrack);

void SimpleObjectTrack::PrepareTarget()
{
    SimpleCutscene* cutscene = object->FindAbove<SimpleCutscene>();
    if (m_loadedTarget || !cutscene)
        return;
    if (m_targetTemplate) {
        const std::string name = m_forceInstance ? std::to_string(InstanceId()) : "";
        m_loadedTarget = cutscene->AddLoadTemplateOnBoard(m_targetTemplate, m_targetTemplateRoot, name);
    } else if (UsePreloadTarget()) {
        m_loadedTarget = cutscene->GetPreloadedSceneObject(m_preloadedTargetName);
    }
    RestoreAwakeState();
    Optimize();
}

void SimpleObjectTrack::RestoreAwakeState()
{
    if (m_loadedTarget)
        m_loadedTarget->SetActive(m_awakeState);
}

void SimpleObjectTrack::Initialize()
{
    if (m_awakeState)
        PrepareTarget();
    RestoreAwakeState();
}

void SimpleObjectTrack::OnStarted()
{
    if (!m_targetTemplate)
        PrepareTarget();
}

std::vector<Ref<SceneObject>> SimpleObjectTrack::Actors()
{
    PrepareTarget();
    if (!m_loadedTarget)
        return {};
    return {m_loadedTarget};
}

void SimpleObjectTrack::UpdateTrack(float time, float)
{
    MoveEvents(time, MoveKind::Update);
}

void SimpleObjectTrack::SetTime(float time)
{
    MoveEvents(time, MoveKind::Jump);
}

// An update that stays on an event's moment reverses the event. So the events at 0 are reversed by the first update of
// a play, in which no time passes, and are triggered by the second.
void SimpleObjectTrack::MoveEvents(float time, MoveKind kind)
{
    if (!IsValidLayer())
        return;
    const bool isJump = kind == MoveKind::Jump;
    const float previous = std::exchange(elapsed, time);
    for (TimelineItem* item : Items()) {
        auto* event = dynamic_cast<ActorEvent*>(item);
        if (!event)
            continue;
        const float moment = event->fireTime;
        const bool passes = (previous < moment && moment <= time) || (moment == 0 && previous <= 0 && time > 0);
        const bool returns = !passes && time <= moment && (isJump ? previous > moment : previous >= moment);
        if (passes || returns)
            PrepareTarget();

        SceneObject* actor = m_loadedTarget;
        if (actor && passes)
            event->Trigger(*actor);
        if (actor && returns)
            event->Reverse(*actor);
        if (isJump && moment < time)
            event->Skip();
        if (actor)
            event->SetTime(*actor, time);
    }
}

void SimpleObjectTrack::Stop()
{
    ActorTrack::Stop();
    RestoreAwakeState();
}
