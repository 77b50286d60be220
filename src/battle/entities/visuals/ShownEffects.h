#pragma once
// Keeps rollbacks from being seen and heard. Frames that run again must not repeat the spark and the sound of a blow
// that the player knows already. What a wrong guess has shown goes as soon as the frames have run again without it.
#include "battle/Fwd.h"
#include "core/ids.h"

namespace ShownEffects {
enum class Kind { Picture, Blow, BlockedBlow, Voice, LastCry, Start, Evasion, EscapeRoll };

// Call this in a simulated frame, before showing something that comes once. `source` is what shows it: a fighter, a
// template, a clip or an effect.
//
// Returns true when a frame that was taken back has shown the same, there or a few frames away. Otherwise the present
// frame counts as having shown it.
bool IsShownAgain(const Object& source, Kind kind);

// Takes a copy of the template from its pool. Returns null for one that is shown again, and without a template.
SceneObject* Show(SceneObject* original, bool isActive = true);

// Like IsShownAgain, for a source that shows a copy of its own, and has done so since `firstFrame`. If that frame is
// taken back and doesn't show the copy again, the copy goes back to its pool.
bool IsShownAgain(const Object& source, SceneObject& copy, int32_t firstFrame);

// The netcode calls these: when it takes back all frames after this one, when it has simulated up to the present again,
// and when a round starts.
void TakeBack(int32_t lastCertainFrame);
void RemoveWrongOnes();
void Clear();
} // namespace ShownEffects
