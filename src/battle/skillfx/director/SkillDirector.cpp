#include "battle/skillfx/director/SkillDirector.h"

REGISTER(SkillDirector);
REGISTER(AnimationDirector);
REGISTER(SkillDirectorTrackGroup);
REGISTER(CinemaGroup);
REGISTER(EffectGroup);
REGISTER(ImpactGroup);
REGISTER(SoundGroup);
REGISTER(SkillDirectorTrack);
REGISTER(CinemaTrack);
REGISTER(EffectTrack);
REGISTER(ImpactTrack);
REGISTER(SoundTrack);
REGISTER(EffectUpdater);
