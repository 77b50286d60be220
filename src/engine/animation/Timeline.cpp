#include "engine/animation/Timeline.h"

#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"

namespace engine {
REGISTER(TimelineItem);
REGISTER(TimelineAction);
REGISTER(Track);
REGISTER(TrackGroup);
REGISTER(Cutscene);

// Tells whether a moment is over at a time. A moment at 0 is over only when the time has left 0, so an update that
// takes no time fires nothing.
static bool IsOver(float moment, float time)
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

void Track::MoveTo(float time, float dt, MoveKind kind)
{
    std::vector<Ref<TimelineItem>> items = Items();
    std::vector<float> moments = Milestones(elapsed, time);
    const bool goesBack = time < elapsed;
    if (goesBack) {
        std::reverse(items.begin(), items.end());
        std::reverse(moments.begin(), moments.end());
    }

    // The last move leads to `time` itself, whether that is a milestone or not.
    std::erase(moments, time);
    moments.push_back(time);
    for (float moment : moments) {
        const Move move{elapsed, moment, dt, moment == time ? kind : MoveKind::Milestone};
        elapsed = moment;
        for (const Ref<TimelineItem>& item : items) {
            if (item)
                MoveItem(*item, move);

            // The item made the cutscene stop or jump, which has moved this track already.
            if (elapsed != moment)
                return;
        }
    }
}

void Track::MoveItem(TimelineItem& item, const Move& move)
{
    const bool hadBegun = IsOver(item.fireTime, move.from);
    const bool hasBegun = IsOver(item.fireTime, move.to);
    if (auto* event = dynamic_cast<TimelineEvent*>(&item)) {
        if (!hadBegun && hasBegun)
            event->Trigger();
        if (hadBegun && !hasBegun)
            event->Reverse();
    } else if (auto* action = dynamic_cast<TimelineAction*>(&item)) {
        const float end = action->fireTime + action->duration;
        const bool hadEnded = IsOver(end, move.from);
        const bool hasEnded = IsOver(end, move.to);

        // An action that ends exactly with this move still gets its last UpdateTime or SetTime, before End.
        const float time = move.to - action->fireTime;
        const bool isInside = time > 0 && move.to <= end && !(hadEnded && hasEnded);
        if (!hadBegun && hasBegun)
            action->Trigger();
        if (hadEnded && !hasEnded)
            action->ReverseEnd();
        if (isInside && move.kind == MoveKind::Update)
            action->UpdateTime(time, move.dt);
        if (isInside && move.kind == MoveKind::Jump)
            action->SetTime(time);
        if (!hadEnded && hasEnded)
            action->End();
        if (hadBegun && !hasBegun)
            action->ReverseTrigger();
    }
}

void Track::UpdateTrack(float time, float dt)
{
    MoveTo(time, dt, MoveKind::Update);
}

void Track::SetTime(float time)
{
    MoveTo(time, 0, MoveKind::Jump);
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
        if (action && IsOver(action->fireTime, track.elapsed) &&
            !IsOver(action->fireTime + action->duration, track.elapsed))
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
    const bool hadFired = IsOver(event->fireTime, move.from);
    const bool hasFired = IsOver(event->fireTime, move.to);
    const std::vector<Ref<SceneObject>> actors = Actors();
    for (const Ref<SceneObject>& actor : actors) {
        if (actor && !hadFired && hasFired)
            event->Trigger(*actor);
        if (actor && hadFired && !hasFired)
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
    ForEachTrack(&Track::Optimize);
}

template <class... Args>
void TrackGroup::ForEachTrack(void (Track::*method)(Args...), std::type_identity_t<Args>... args)
{
    const int32_t moveCount = m_moveCount;
    for (const Ref<Track>& track : Tracks()) {
        if (track)
            (track.Get()->*method)(args...);
        if (m_moveCount != moveCount)
            return;
    }
}

void TrackGroup::Initialize()
{
    ForEachTrack(&Track::Initialize);
}

void TrackGroup::Update(float time, float dt)
{
    ++m_moveCount;
    ForEachTrack(&Track::UpdateTrack, time, dt);
}

void TrackGroup::SetTime(float time)
{
    ++m_moveCount;
    ForEachTrack(&Track::SetTime, time);
}

void TrackGroup::Stop()
{
    ++m_moveCount;
    ForEachTrack(&Track::Stop);
}

void TrackGroup::Pause()
{
    ForEachTrack(&Track::Pause);
}

void TrackGroup::Resume()
{
    ForEachTrack(&Track::Resume);
}

void TrackGroup::Terminate()
{
    ForEachTrack(&Track::Terminate);
}

// --- Cutscenes ---
// Tells whether an object and everything between it and `top` is switched on. `top` itself may be off, so that a
// cutscene can still be stopped after its own object was switched off.
static bool IsActiveBelow(const Transform* transform, const Transform* top)
{
    for (; transform != top; transform = transform->Parent())
        if (!transform->object->IsActive())
            return false;
    return true;
}

std::vector<Ref<TrackGroup>> Cutscene::TrackGroups()
{
    std::vector<Ref<TrackGroup>> groups = object->FindAllBelow<TrackGroup>(Which::All);
    std::erase_if(groups, [this](const auto& group) {
        return !IsActiveBelow(group->transform, transform) || group->object->template FindAbove<Cutscene>() != this;
    });
    return groups;
}

template <class... Args>
void Cutscene::ForEachGroup(void (TrackGroup::*method)(Args...), std::type_identity_t<Args>... args)
{
    for (const Ref<TrackGroup>& group : TrackGroups())
        if (group)
            (group.Get()->*method)(args...);
}

void Cutscene::Optimize()
{
    ForEachGroup(&TrackGroup::Optimize);
    isOptimized = true;
}

void Cutscene::Initialize()
{
    if (isInitialized)
        return;
    isInitialized = true;
    ForEachGroup(&TrackGroup::Initialize);
}

void Cutscene::Play()
{
    if (!isOptimized)
        Optimize();
    Initialize();
    if (state == State::Paused)
        ForEachGroup(&TrackGroup::Resume);
    state = State::Playing;
}

void Cutscene::Pause()
{
    if (state == State::Inactive || state == State::Paused)
        return;
    ForEachGroup(&TrackGroup::Pause);
    state = State::Paused;
}

void Cutscene::Stop()
{
    const bool wasActive = state != State::Inactive;
    runningTime = 0;
    ForEachGroup(&TrackGroup::Stop);
    state = State::Inactive;
    if (wasActive)
        finished.Raise();
}

void Cutscene::Skip()
{
    SetRunningTime(duration);
    Stop();
}

void Cutscene::SetRunningTime(float time)
{
    // A cutscene may jump before it first plays. Without this, the first Play would initialise the tracks and so put
    // them back to 0.
    Initialize();
    const float newTime = std::clamp(time, 0.0f, std::max(duration, 0.0f));
    runningTime = newTime;
    for (const Ref<TrackGroup>& group : TrackGroups()) {
        if (group)
            group->SetTime(newTime);

        // An item made the cutscene stop or jump, which has moved all groups already.
        if (runningTime != newTime)
            return;
    }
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
    const float newTime = std::clamp(runningTime + step, 0.0f, std::max(duration, 0.0f));
    runningTime = newTime;
    for (const Ref<TrackGroup>& group : TrackGroups()) {
        if (group)
            group->Update(newTime, step);

        // An item made the cutscene stop or jump, which has moved all groups already.
        if (runningTime != newTime)
            return;
    }

    // A cutscene that plays backwards ends at 0.
    const bool isAtEnd = step < 0 ? newTime <= 0 : newTime >= duration;
    if (state != State::Playing || !isAtEnd)
        return;

    // Whoever hears that the cutscene has finished may change `loop`, which then counts only for the next round.
    const bool playsAgain = loop;
    Stop();
    if (playsAgain)
        Play();
}

// --- Nothing calls these yet ---

void TrackGroup::Delay(float seconds)
{
    for (const Ref<Track>& track : Tracks())
        for (const Ref<TimelineItem>& item : track ? track->Items() : std::vector<Ref<TimelineItem>>())
            if (item && item->fireTime > track->elapsed)
                item->fireTime += seconds;
}

void Cutscene::Revert()
{
    SetRunningTime(0);
}
} // namespace engine
