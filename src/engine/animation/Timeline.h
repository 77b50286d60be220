#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <optional>

// Cutscenes. A Cutscene holds TrackGroups, a group holds Tracks, and a track holds TimelineItems. Each is a component
// on an object below its holder.
//
// A moment is passed when old time < moment <= new time. A moment at 0 is passed when the time leaves 0. Within a
// track, moments are passed in the order of time however long the update is, and in the opposite order on the way
// back. An item may stop its cutscene or make it jump, which ends the update that called the item.
namespace engine {
// The base of everything that stands on a track.
struct TimelineItem : Component {
    float fireTime = 0; // seconds from the cutscene's start

    // The nearest cutscene above the item, or null.
    Ref<Cutscene> Owner() const;

    // Tells whoever loads the cutscene that the item has assets to load first. The engine doesn't ask.
    virtual bool NeedsPreload() { return false; }

    // Runs before the cutscene first plays or moves. A SimpleCutscene runs it again each time it is enabled.
    virtual void Initialize() {}

    // Runs when the cutscene stops, whether the item has fired or not. A track stops its last item first.
    virtual void Stop() {}

    // Runs only when code calls Terminate on the item's track or group.
    virtual void Terminate() {}

    FIELDS_OF(TimelineItem, Component, fireTime)
};

// An item that happens at one moment.
struct TimelineEvent : TimelineItem {
    // Runs when the time passes `fireTime`, also in a jump.
    virtual void Trigger() {}

    // Runs when the time goes back past `fireTime`.
    virtual void Reverse() {}
};

// An item that lasts from `fireTime` to `fireTime + duration`. The times that it is given count from its own start.
struct TimelineAction : TimelineItem {
    float duration = 0; // seconds

    // Runs when the time passes the action's start.
    virtual void Trigger() {}

    // Runs in every update that ends inside the action.
    virtual void UpdateTime(float /*time*/, float /*dt*/) {}

    // Runs when the time passes the action's end.
    virtual void End() {}

    // Runs instead of UpdateTime when the cutscene jumps to a time inside the action.
    virtual void SetTime(float /*time*/) {}

    // Runs when the cutscene is paused inside the action.
    virtual void Pause() {}

    // Runs when the cutscene is resumed inside the action.
    virtual void Resume() {}

    // Runs when the time goes back past the action's start.
    virtual void ReverseTrigger() {}

    // Runs when the time goes back past the action's end.
    virtual void ReverseEnd() {}

    FIELDS_OF(TimelineAction, TimelineItem, duration)
};

// An event on an ActorTrack. The methods that take an object run once for each of the track's actors.
struct ActorEvent : TimelineItem {
    // Runs when the time passes `fireTime`, also in a jump.
    virtual void Trigger(SceneObject&) {}

    // Runs when the time goes back past `fireTime`.
    virtual void Reverse(SceneObject&) {}

    // Runs after Stop.
    virtual void StopActor(SceneObject&) {}

    // Runs after every update and jump, with the cutscene's time, whether the event has fired or not.
    virtual void SetTime(SceneObject&, float /*time*/) {}

    // Runs when the cutscene jumps to a time after `fireTime`.
    virtual void Skip() {}
};

// Calls the items below its object as the time passes them.
struct Track : Component {
    // Within a group, tracks with a lower ordinal run first.
    int32_t ordinal = 0;

    // The time that the track has reached, in seconds.
    float elapsed = 0;

    // The items by `fireTime`, those on inactive objects included. The list is cached by Cutscene::Optimize.
    virtual std::vector<Ref<TimelineItem>> Items();

    // The moments at which an item starts or ends, ascending, without `from` and with `to`. `to` may be the earlier.
    virtual std::vector<float> Milestones(float from, float to);

    virtual void Initialize();

    // Plays up to `time`.
    virtual void UpdateTrack(float time, float dt);

    // Jumps to `time`. The items in between still fire.
    virtual void SetTime(float time);

    virtual void Pause();
    virtual void Resume();

    // Stops every item and returns to time 0 without reversing any.
    virtual void Stop();
    virtual void Terminate();

    FIELDS_OF(Track, Component, ordinal)

protected:
    friend struct TrackGroup;

    enum class MoveKind {
        Milestone, // to a moment on the way, before the update or jump has arrived
        Update,
        Jump,
    };

    // One stretch of time that the track moves over.
    struct Move {
        float from = 0;
        float to = 0;
        float dt = 0;
        MoveKind kind = MoveKind::Update;
    };

    // Caches what Items returns now.
    void Optimize();

    // Runs those of the item's methods that are due when the time moves like this.
    virtual void MoveItem(TimelineItem& item, const Move& move);

    virtual void StopItem(TimelineItem& item) { item.Stop(); }

private:
    // Moves the track to a time by way of all milestones in between.
    void MoveTo(float time, float dt, MoveKind kind);

    // What Items returns, once Optimize has cached it.
    std::optional<std::vector<Ref<TimelineItem>>> m_items;
};

// A track whose ActorEvents act on a list of objects. Other items run as on any track.
struct ActorTrack : Track {
    // Asked anew for every event. Missing actors are skipped.
    virtual std::vector<Ref<SceneObject>> Actors() = 0;

protected:
    void MoveItem(TimelineItem& item, const Move& move) override;
    void StopItem(TimelineItem& item) override;
};

// Passes the cutscene's calls on to each of the tracks below its object.
struct TrackGroup : Component {
    // The tracks by `ordinal`, those on inactive objects included. The list is cached by Cutscene::Optimize.
    virtual std::vector<Ref<Track>> Tracks();

    void Initialize();
    void Update(float time, float dt);
    void SetTime(float time);
    void Pause();
    void Resume();
    void Stop();
    void Terminate();

    // Adds to the `fireTime` of every item that still lies ahead. Stop doesn't undo this. Nothing calls this yet.
    void Delay(float seconds);

    FIELDS_OF(TrackGroup, Component)

private:
    friend struct Cutscene;

    // Caches what Tracks returns now, and each track's items.
    void Optimize();

    // Calls a method on each track. Ends early when an item makes the cutscene stop or jump, since that has already
    // moved all tracks.
    template <class... Args>
    void ForEachTrack(void (Track::*method)(Args...), std::type_identity_t<Args>... args);

    // What Tracks returns, once Optimize has cached it.
    std::optional<std::vector<Ref<Track>>> m_tracks;

    // Counts updates, jumps and stops. ForEachTrack notices by it that an item has started another.
    int32_t m_moveCount = 0;
};

// Plays the track groups below its object, by scaled time.
struct Cutscene : Component {
    // Nothing sets Previewing or Scrubbing.
    enum class State { Inactive, Playing, Previewing, Scrubbing, Paused };

    State state = State::Inactive;
    float duration = 30; // seconds

    // A negative speed plays backwards.
    float playbackSpeed = 1;
    float runningTime = 0; // seconds, from 0 to `duration`

    // At its end, a looping cutscene stops, raises `finished` and plays again.
    bool loop = false;
    bool isOptimized = false;
    bool isInitialized = false;

    // Raised when a cutscene that was not Inactive stops: at its end, by Stop or by Skip.
    Event<> finished;

    // Leaves out the groups that are switched off below the cutscene, and those of a nested cutscene.
    virtual std::vector<Ref<TrackGroup>> TrackGroups();

    // Starts or resumes at `runningTime`. No item fires before the next update.
    virtual void Play();
    virtual void Pause();

    // Stops every item and returns to time 0 without reversing any.
    virtual void Stop();

    // Jumps to the end, firing the items on the way, and stops.
    virtual void Skip();

    // Jumps to a time, which is clamped to the duration. The items in between fire or are reversed.
    virtual void SetRunningTime(float time);

    // Advances by dt * playbackSpeed. OnFrame calls this while the cutscene plays.
    virtual void UpdateCutscene(float dt);

    // Caches the tracks and items, as the first Play does. Call it again after adding any.
    virtual void Optimize();

    // Jumps back to time 0, so that the items reverse what they did. Nothing calls this yet.
    void Revert();

    void OnFrame() override;

    FIELDS_OF(Cutscene, Component, duration, playbackSpeed, loop)

private:
    // Initialises the groups, unless that has been done.
    void Initialize();

    template <class... Args>
    void ForEachGroup(void (TrackGroup::*method)(Args...), std::type_identity_t<Args>... args);
};
} // namespace engine
