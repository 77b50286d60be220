#pragma once
#include "core/ids.h"
#include "core/ids/lobby.h"

// One step of the tutorial. The TutorialController calls Do, then Update and OnTouch until the step is done, then Done.
class ITutorialStep {
public:
    virtual ~ITutorialStep() = default;

    // Sets up the popup, the HUD, the pad and the fighters.
    virtual void Do() = 0;

    // The player has touched the popup.
    virtual void OnTouch() {}

    // Runs once in each step of the simulation, unless the step has failed.
    virtual void Update() {}

    // Takes back what Do has set up.
    virtual void Done() = 0;

    // The step itself calls this.
    virtual void OnFail() {}

    bool IsDone() const { return Status == StepStatus::DONE; }

    void Reset() { Status = StepStatus::READY; }

    // COMPLETE means that the player has made the move, and the step waits for the fighter to settle.
    StepStatus Status = StepStatus::READY;
};
