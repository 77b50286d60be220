#pragma once
#include "core/ids.h"
#include "core/ids/netcode.h"
#include "engine/scene/SceneObject.h"

namespace SyncSimulation {
// Watches the frame rate of a duel, and tells the player once when the graphics options are too high. It also has
// levels that lower the options step by step, which nothing applies by itself.
class SimulationFrameAssistant {
public:
    using AssistLevel = ids::SyncSimulation_SimulationFrameAssistant_AssistLevel;

    static constexpr std::string_view VolumeObjectName = "Global Volume";

    static void EnterIngame();

    // Runs on every fixed step of a duel.
    static void SimulationUpdate();

    static void OutIngame() { volumeObject = nullptr; }

    static void ResetFrameAssist() {}

    // Nothing calls these yet.

    static void ApplyAssistLevel();

    // Sets the resolution option, from 0 to 1, and the frame rate that goes with it.
    static void SetGraphicOption(float value);

    static inline AssistLevel assistLevel = AssistLevel::Level0;
    static inline bool skipCreateEffect = false;

private:
    static void ShowPostProcessing(bool isShown);

    static inline Ref<SceneObject> volumeObject;

    // The resolution option at the start of the duel.
    static inline float defaultOptionValue = 0;

    // The frame rate has been found too low in this duel.
    static inline bool notiMessage = false;
};
} // namespace SyncSimulation
