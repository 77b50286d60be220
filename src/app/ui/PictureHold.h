#pragma once

// What the player opens or chooses asks for its pictures and data. They mostly come within a few frames. Until then the
// screen keeps its last picture, so that nobody sees a popup half empty, the bare screen between two popups, or the
// cover of a short change of scene. In a fight, and wherever else time runs that the player can't stop, nothing holds
// up the picture.
namespace PictureHold {
// How long the picture is kept at most, in seconds, also when one change follows another.
constexpr double ForChange = 0.5; // of scene, or to a new view or popup

// What is pressed or closed shows earlier, so that a slow line isn't taken for a dead button. By then most answers have
// come.
constexpr double ForPress = 0.3;

// Keeps the picture from this frame on for as long as something is awaited.
void Begin(double longest);

// Whether the last frame was hidden by the picture that is kept.
bool IsKept();

// Until when the picture is kept at the latest, in unscaled time. If none is kept, this is half a second from now.
double LatestEnd();

// Call this when a change of scene ends. The screen may still be waiting for answers that it can do without, but not
// for its pictures.
void AwaitOnlyPictures();

// Runs at the end of each frame. `isLoading` tells whether a view or popup is being loaded.
void Update(bool isLoading);
} // namespace PictureHold
