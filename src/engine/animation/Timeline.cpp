#include "engine/animation/Timeline.h"

#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"

namespace engine {
REGISTER(TimelineItem);
REGISTER(TimelineAction);
REGISTER(Track);
REGISTER(TrackGroup);
REGISTER(Cutscene);

// What stands at 0 happens when the time leaves 0: an update that takes no time is quiet.
static bool HasCome(float moment, float time)
{
    return moment > 0 ? time >= moment : time > 0;
}

Ref<Cutscene> TimelineItem::Owner() const
{
    return object->FindAbove<Cutscene>();
}

// --- Tracks ---
std::vector<Ref<TimelineItem>> Track::Items()
{
    if (m_items)
        return *m_items;
    std::vector<Ref<TimelineItem>> items = object->FindAllBelow<TimelineItem>(Which::All);
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return a->fireTime < b->fireTime; });
    return items;
}

void Track::Optimize()
{
    m_items.reset();
    m_items = Items();
}

// The moments at which something begins or ends, ascending: after `from` and up to `to`, whichever is later.
std::vector<float> Track::Milestones(float from, float to)
{
    std::vector<float> moments;
    const auto add = [&](float moment) {
        if (from <= to ? from < moment && moment <= to : to <= moment && moment < from)
            moments.push_back(moment);
    };
    for (const Ref<TimelineItem>& item : Items()) {
        if (!item)
            continue;
        add(item->fireTime);
        if (auto* action = dynamic_cast<TimelineAction*>(item.Get()))
            add(action->fireTime + action->duration);
    }
    std::sort(moments.begin(), moments.end());
    moments.erase(std::unique(moments.begin(), moments.end()), moments.end());
    return moments;
}

// Passes the milestones one by one, so that all happens in the order of time, and on the way back in the opposite
// order.
void Track::GoTo(float time, float dt, MoveKind kind)
{
    const bool back = time < elapsed;
    std::vector<Ref<TimelineItem>> items = Items();
    std::vector<float> stops = Milestones(elapsed, time);
    if (back) {
        std::reverse(items.begin(), items.end());
        std::reverse(stops.begin(), stops.end());
    }
    std::erase(stops, time);
    stops.push_back(time);
    for (float stop : stops) {
        const Move move{elapsed, stop, dt, stop == time ? kind : MoveKind::Milestone};
        elapsed = stop;
        for (const Ref<TimelineItem>& item : items) {
            if (item)
                MoveItem(*item, move);
            if (elapsed != stop)
                return; // the item made the cutscene stop or jump
        }
    }
}

void Track::MoveItem(TimelineItem& item, const Move& move)
{
    const bool began = HasCome(item.fireTime, move.from), begins = HasCome(item.fireTime, move.to);
    if (auto* event = dynamic_cast<TimelineEvent*>(&item)) {
        if (!began && begins)
            event->Trigger();
        if (began && !begins)
            event->Reverse();
    } else if (auto* action = dynamic_cast<TimelineAction*>(&item)) {
        const float end = action->fireTime + action->duration, time = move.to - action->fireTime;
        const bool ended = HasCome(end, move.from), ends = HasCome(end, move.to);
        const bool isInside = time > 0 && move.to <= end && !(ended && ends);
        if (!began && begins)
            action->Trigger();
        if (ended && !ends)
            action->ReverseEnd();
        if (isInside && move.kind == MoveKind::Update)
            action->UpdateTime(time, move.dt);
        if (isInside && move.kind == MoveKind::Jump)
            action->SetTime(time);
        if (!ended && ends)
            action->End();
        if (began && !begins)
            action->ReverseTrigger();
    }
}

void Track::UpdateTrack(float time, float dt)
{
    GoTo(time, dt, MoveKind::Update);
}

void Track::SetTime(float time)
{
    GoTo(time, 0, MoveKind::Jump);
}

void Track::Initialize()
{
    elapsed = 0;
    for (const Ref<TimelineItem>& item : Items())
        if (item)
            item->Initialize();
}

void Track::Stop()
{
    elapsed = 0;
    std::vector<Ref<TimelineItem>> items = Items();
    for (auto item = items.rbegin(); item != items.rend(); ++item)
        if (*item)
            StopItem(**item);
}

void Track::Terminate()
{
    for (const Ref<TimelineItem>& item : Items())
        if (item)
            item->Terminate();
}

static std::vector<TimelineAction*> RunningActions(Track& track)
{
    std::vector<TimelineAction*> running;
    for (const Ref<TimelineItem>& item : track.Items()) {
        auto* action = dynamic_cast<TimelineAction*>(item.Get());
        if (action && HasCome(action->fireTime, track.elapsed) &&
            !HasCome(action->fireTime + action->duration, track.elapsed))
            running.push_back(action);
    }
    return running;
}

void Track::Pause()
{
    for (TimelineAction* action : RunningActions(*this))
        action->Pause();
}

void Track::Resume()
{
    for (TimelineAction* action : RunningActions(*this))
        action->Resume();
}

void ActorTrack::MoveItem(TimelineItem& item, const Move& move)
{
    auto* event = dynamic_cast<ActorEvent*>(&item);
    if (!event)
        return Track::MoveItem(item, move);
    const bool began = HasCome(event->fireTime, move.from), begins = HasCome(event->fireTime, move.to);
    const std::vector<Ref<SceneObject>> actors = Actors();
    for (const Ref<SceneObject>& actor : actors) {
        if (actor && !began && begins)
            event->Trigger(*actor);
        if (actor && began && !begins)
            event->Reverse(*actor);
    }
    if (move.kind == MoveKind::Jump && event->fireTime < move.to)
        event->Skip();
    for (const Ref<SceneObject>& actor : actors)
        if (actor && move.kind != MoveKind::Milestone)
            event->SetTime(*actor, move.to);
}

void ActorTrack::StopItem(TimelineItem& item)
{
    item.Stop();
    if (auto* event = dynamic_cast<ActorEvent*>(&item))
        for (const Ref<SceneObject>& actor : Actors())
            if (actor)
                event->StopActor(*actor);
}

// --- Groups ---
std::vector<Ref<Track>> TrackGroup::Tracks()
{
    if (m_tracks)
        return *m_tracks;
    std::vector<Ref<Track>> tracks = object->FindAllBelow<Track>(Which::All);
    std::stable_sort(tracks.begin(), tracks.end(),
                     [](const auto& a, const auto& b) { return a->ordinal < b->ordinal; });
    return tracks;
}

void TrackGroup::Optimize()
{
    m_tracks.reset();
    m_tracks = Tracks();
    Each(&Track::Optimize);
}

// An item may make the cutscene stop or jump, which moves all tracks: then this call is over.
template <class... Args>
void TrackGroup::Each(void (Track::*call)(Args...), std::type_identity_t<Args>... args)
{
    const int32_t moves = m_moves;
    for (const Ref<Track>& track : Tracks()) {
        if (track)
            (track.Get()->*call)(args...);
        if (m_moves != moves)
            return;
    }
}

void TrackGroup::Initialize()
{
    Each(&Track::Initialize);
}

void TrackGroup::Update(float time, float dt)
{
    ++m_moves, Each(&Track::UpdateTrack, time, dt);
}

void TrackGroup::SetTime(float time)
{
    ++m_moves, Each(&Track::SetTime, time);
}

void TrackGroup::Stop()
{
    ++m_moves, Each(&Track::Stop);
}

void TrackGroup::Pause()
{
    Each(&Track::Pause);
}

void TrackGroup::Resume()
{
    Each(&Track::Resume);
}

void TrackGroup::Terminate()
{
    Each(&Track::Terminate);
}

void TrackGroup::Delay(float seconds)
{
    for (const Ref<Track>& track : Tracks())
        for (const Ref<TimelineItem>& item : track ? track->Items() : std::vector<Ref<TimelineItem>>())
            if (item && item->fireTime > track->elapsed)
                item->fireTime += seconds;
}

// --- Cutscenes ---
// Whether a group takes part. The cutscene's own object may be off: then it can still be stopped.
static bool IsOnBelow(const Transform* each, const Transform* top)
{
    for (; each != top; each = each->Parent())
        if (!each->object->IsActive())
            return false;
    return true;
}

std::vector<Ref<TrackGroup>> Cutscene::TrackGroups()
{
    std::vector<Ref<TrackGroup>> groups = object->FindAllBelow<TrackGroup>(Which::All);
    std::erase_if(groups, [this](const auto& group) {
        return !IsOnBelow(group->transform, transform) || group->object->template FindAbove<Cutscene>() != this;
    });
    return groups;
}

template <class... Args>
void Cutscene::Each(void (TrackGroup::*call)(Args...), std::type_identity_t<Args>... args)
{
    for (const Ref<TrackGroup>& group : TrackGroups())
        if (group)
            (group.Get()->*call)(args...);
}

void Cutscene::Optimize()
{
    Each(&TrackGroup::Optimize);
    isOptimized = true;
}

void Cutscene::Initialize()
{
    if (!std::exchange(isInitialized, true))
        Each(&TrackGroup::Initialize);
}

void Cutscene::Play()
{
    if (!isOptimized)
        Optimize();
    Initialize();
    if (state == State::Paused)
        Each(&TrackGroup::Resume);
    state = State::Playing;
}

void Cutscene::Pause()
{
    if (state == State::Inactive || state == State::Paused)
        return;
    Each(&TrackGroup::Pause);
    state = State::Paused;
}

void Cutscene::Stop()
{
    const bool ran = state != State::Inactive;
    runningTime = 0;
    Each(&TrackGroup::Stop);
    state = State::Inactive;
    if (ran)
        finished.Raise();
}

void Cutscene::Skip()
{
    SetRunningTime(duration);
    Stop();
}

void Cutscene::SetRunningTime(float time)
{
    Initialize(); // also before the first Play, which would begin the tracks anew
    const float to = runningTime = std::clamp(time, 0.0f, std::max(duration, 0.0f));
    for (const Ref<TrackGroup>& group : TrackGroups()) {
        if (group)
            group->SetTime(to);
        if (runningTime != to)
            return; // an item made it stop or jump
    }
}

void Cutscene::Revert()
{
    SetRunningTime(0);
}

void Cutscene::OnFrame()
{
    if (state == State::Playing)
        UpdateCutscene(Clock::Delta());
}

void Cutscene::UpdateCutscene(float dt)
{
    Initialize();
    const float step = dt * playbackSpeed;
    const float time = runningTime = std::clamp(runningTime + step, 0.0f, std::max(duration, 0.0f));
    for (const Ref<TrackGroup>& group : TrackGroups()) {
        if (group)
            group->Update(time, step);
        if (runningTime != time)
            return; // an item made it stop or jump
    }
    if (state != State::Playing || (step < 0 ? time > 0 : time < duration))
        return;
    const bool again = loop;
    Stop();
    if (again)
        Play();
}
} // namespace engine
