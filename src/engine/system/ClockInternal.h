#pragma once

// How the frame loop moves the clock. Only the engine includes this.
namespace engine::internal {
// Begins a frame that is `seconds` long, before the time scale is applied.
void AdvanceClock(double seconds);

// Begins the next fixed step of this frame. Answers false when no further step fits.
bool BeginFixedStep();

// Sets Clock::TimeInScene back to 0.
void BeginScene();

// While this is on, real time runs by itself. While it is off, real time advances with the frames alone.
void FollowRealTime(bool follow);
} // namespace engine::internal
