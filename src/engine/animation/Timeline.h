#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <optional>

namespace engine {
// Cutscenes: a cutscene's groups hold tracks, tracks hold items; each is a component on an object below the other's.
struct TimelineItem : Component {
    float fireTime = 0;
    Ref<Cutscene> Owner() const; // the nearest above

    virtual bool NeedsPreload() { return false; }

    virtual void Initialize() {}

    virtual void Stop() {}

    virtual void Terminate() {}
    FIELDS_OF(TimelineItem, Component, fireTime)
};

struct TimelineEvent : TimelineItem {
    virtual void Trigger() {}

    virtual void Reverse() {}
};

struct TimelineAction : TimelineItem { // from fireTime to fireTime + duration; times count from its start
    float duration = 0;

    virtual void Trigger() {}

    virtual void UpdateTime(float /*time*/, float /*dt*/) {}

    virtual void End() {}

    virtual void SetTime(float /*time*/) {}

    virtual void Pause() {}

    virtual void Resume() {}

    virtual void ReverseTrigger() {}

    virtual void ReverseEnd() {}
    FIELDS_OF(TimelineAction, TimelineItem, duration)
};

struct ActorEvent : TimelineItem {
    virtual void Trigger(SceneObject&) {}

    virtual void Reverse(SceneObject&) {}

    virtual void StopActor(SceneObject&) {}

    virtual void SetTime(SceneObject&, float /*time*/) {}

    virtual void Skip() {}
};

struct Track : Component {
    int32_t ordinal = 0;
    float elapsed = 0;
    virtual std::vector<Ref<TimelineItem>> Items(); // kept once the cutscene is optimised
    virtual std::vector<float> Milestones(float from, float to);
    virtual void Initialize();
    virtual void UpdateTrack(float time, float dt);
    virtual void SetTime(float time);
    virtual void Pause();
    virtual void Resume();
    virtual void Stop();
    virtual void Terminate();
    FIELDS_OF(Track, Component, ordinal)

protected:
    friend struct TrackGroup;
    void Optimize();                      // keeps what Items() answers now
    enum class Way { Past, Runs, Jumps }; // Past: to a moment between two updates

    struct Move {
        float from = 0, to = 0, dt = 0;
        Way way = Way::Runs;
    };

    virtual void MoveItem(TimelineItem& item, const Move& move);

    virtual void StopItem(TimelineItem& item) { item.Stop(); }

private:
    void GoTo(float time, float dt, Way way);
    std::optional<std::vector<Ref<TimelineItem>>> m_items;
};

struct ActorTrack : Track {
    virtual std::vector<Ref<SceneObject>> Actors() = 0;

protected:
    void MoveItem(TimelineItem& item, const Move& move) override;
    void StopItem(TimelineItem& item) override;
};

struct TrackGroup : Component {               // every call goes to each of its tracks
    virtual std::vector<Ref<Track>> Tracks(); // by ordinal
    void Initialize();
    void Update(float time, float dt);
    void SetTime(float time);
    void Pause();
    void Resume();
    void Stop();
    void Terminate();
    void Delay(float seconds); // the items that have not fired yet
    FIELDS_OF(TrackGroup, Component)

private:
    friend struct Cutscene;
    void Optimize(); // keeps what Tracks() answers now, and each track's items
    template <class... Args>
    void Each(void (Track::*call)(Args...), std::type_identity_t<Args>... args);
    std::optional<std::vector<Ref<Track>>> m_tracks;
    int32_t m_moves = 0; // calls that brought the tracks to a time
};

struct Cutscene : Component {
    enum class State { Inactive, Playing, Previewing, Scrubbing, Paused } state = State::Inactive;
    float duration = 30, playbackSpeed = 1, runningTime = 0; // runningTime: within [0, duration]
    bool loop = false, isOptimized = false, isInitialized = false;
    Event<> finished;
    virtual std::vector<Ref<TrackGroup>> TrackGroups();
    virtual void Play();
    virtual void Pause();
    virtual void Stop();
    virtual void Skip();
    virtual void SetRunningTime(float time);
    virtual void UpdateCutscene(float dt);
    virtual void Optimize();
    void Revert(); // Revert: what the items changed
    void OnFrame() override;
    FIELDS_OF(Cutscene, Component, duration, playbackSpeed, loop)

private:
    void Initialize(); // once
    template <class... Args>
    void Each(void (TrackGroup::*call)(Args...), std::type_identity_t<Args>... args);
};
} // namespace engine
