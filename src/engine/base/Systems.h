#pragma once

// The work that the engine's systems do once in a frame or in a fixed step. Each function is defined beside its system.
// Only Frame.cpp calls them, and the order of the calls there is the order of a frame.
namespace engine {
void CountJavaFrame();
void ReadInput();
void AdvanceSounds();
void ToggleColliderOutlines();
void DeliverPointer();
void BeginAnimatorFrame();
void FinishAssetLoads();
void DeliverJavaAnswers();
void AdvanceMovies();
void FinishSceneLoads();
void CollectBrowsers();
void AdvanceFixedStepAnimators();
void AdvanceAnimators();
void AdvanceParticles();
void RollScrollAreas();
void LayOutInterface();
void HearSounds();
void ShowFrame();
void ForgetWheel();
} // namespace engine
