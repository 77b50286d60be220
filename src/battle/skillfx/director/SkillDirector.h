#pragma once
#include "engine/animation/Timeline.h"

// Lays a skill's effects out on a cutscene, so that an authoring tool can show and scrub them. The game never plays
// these timelines: there the Skill runs its effects. Each class only names its role.

// The timeline of one skill.
class SkillDirector : public Cutscene {
    FIELDS_OF(SkillDirector, Cutscene)
};

// The timeline of the effects that go with one animation.
class AnimationDirector : public Cutscene {
    FIELDS_OF(AnimationDirector, Cutscene)
};

// The groups: cinema effects, visual effects, hit volumes and sounds.
class SkillDirectorTrackGroup : public TrackGroup {
    FIELDS_OF(SkillDirectorTrackGroup, TrackGroup)
};

class CinemaGroup : public SkillDirectorTrackGroup {
    FIELDS_OF(CinemaGroup, SkillDirectorTrackGroup)
};

class EffectGroup : public SkillDirectorTrackGroup {
    FIELDS_OF(EffectGroup, SkillDirectorTrackGroup)
};

class ImpactGroup : public SkillDirectorTrackGroup {
    FIELDS_OF(ImpactGroup, SkillDirectorTrackGroup)
};

class SoundGroup : public SkillDirectorTrackGroup {
    FIELDS_OF(SoundGroup, SkillDirectorTrackGroup)
};

// The tracks of those groups.
class SkillDirectorTrack : public Track {
    FIELDS_OF(SkillDirectorTrack, Track)
};

class CinemaTrack : public SkillDirectorTrack {
    FIELDS_OF(CinemaTrack, SkillDirectorTrack)
};

class EffectTrack : public SkillDirectorTrack {
    FIELDS_OF(EffectTrack, SkillDirectorTrack)
};

class ImpactTrack : public SkillDirectorTrack {
    FIELDS_OF(ImpactTrack, SkillDirectorTrack)
};

class SoundTrack : public SkillDirectorTrack {
    FIELDS_OF(SoundTrack, SkillDirectorTrack)
};

// Marks an object for the authoring tools.
class EffectUpdater : public Component {
    FIELDS_OF(EffectUpdater, Component)
};
