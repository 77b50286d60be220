#pragma once
#include "engine/animation/Timeline.h"

class SimpleSkipItem;

// A group of tracks, placed directly below its SimpleCutscene.
class SimpleGroup : public TrackGroup {
public:
    std::vector<Ref<Track>> GetTracks() { return Tracks(); }

    // The skip points, track by track. Items of a class derived from SimpleSkipItem don't count.
    std::vector<Ref<SimpleSkipItem>> GetSkipItems();

    // The cutscene on the parent object, or null. Nothing calls this yet.
    Ref<engine::Cutscene> Cutscene() const;

    FIELDS_OF(SimpleGroup, TrackGroup)
};

// SimpleCutscene::Delay shifts the groups of these two classes and no others.
class SimpleObjectGroup : public SimpleGroup {
    FIELDS_OF(SimpleObjectGroup, SimpleGroup)
};

class SimpleSoundGroup : public SimpleGroup {
    FIELDS_OF(SimpleSoundGroup, SimpleGroup)
};
