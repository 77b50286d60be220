#pragma once
#include "battle/skillfx/cutscene/CutsceneLayers.h"
#include "engine/animation/Timeline.h"

// A track that moves only while its cutscene plays one of the track's layers.
class SimpleLayerTrack : public Track {
public:
    void UpdateTrack(float time, float deltaTime) override;
    void SetTime(float time) override;

    int32_t m_applyLayer = AllCutsceneLayers; // a mask

    FIELDS_OF(SimpleLayerTrack, Track, m_applyLayer)
};

// Holds the items that need no actor: messages, pauses, jumps and skip points.
class SimpleEmptyTrack : public SimpleLayerTrack {
public:
    // Skip points are no milestones.
    std::vector<float> Milestones(float from, float to) override;

    FIELDS_OF(SimpleEmptyTrack, SimpleLayerTrack)
};

// Holds SimpleSoundItems.
class SimpleSoundTrack : public SimpleLayerTrack {
    FIELDS_OF(SimpleSoundTrack, SimpleLayerTrack)
};
