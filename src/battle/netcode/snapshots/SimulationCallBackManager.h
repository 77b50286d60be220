#pragma once
#include "battle/netcode/snapshots/InlineAction.h"

#include <cstdint>
#include <vector>

// Runs actions of the battle after a delay. While the netcode is synchronised the delays are whole frames, and a
// rollback makes the actions that ran too early run again. Otherwise the delays are real time. Switching the sync on or
// off makes all that are waiting run at once.
//
// An action captures handles and values only: it may run a second time, long after it was added. For a countdown that
// can be stopped or shown there is Timer.
class SimulationCallBackManager {
public:
    struct CallBack {
        int32_t index = 0;

        // These two count without sync, in seconds of real time.
        float startTime = 0;
        float EndTime = 0;

        int32_t startFrame = 0;
        int32_t endFrame = 0;

        // The frame in which ExecuteCallBack ran the action, or -1.
        int32_t executeFrame = -1;

        // The action is still to run.
        bool isAvaiable = true;

        // A practice's frame counter wraps, so there the frames are counted down as they go by.
        int32_t framesLeft = 0;
        int32_t lastSeenFrame = 0;

        InlineAction callBack;
    };

    SimulationCallBackManager();

    // Returns the id for ExecuteCallBack. Under sync the action runs one frame after `duration` seconds are over, so
    // never in the frame that adds it.
    int32_t AddSimulationCallback(float duration, const InlineAction& action);

    // Runs an action before its time. Does nothing when it has run already, or for an unknown id.
    void ExecuteCallBack(int32_t id);

    // Runs the actions that are due, in the order in which they were added.
    void Update();

    // Goes back to the end of `frame`: keeps only the actions that were waiting then, and makes them wait again.
    void RemoveCallback(int32_t frame);

    void ClearCallBack();

    // Under sync the list also holds the actions that have run, as long as a rollback may need them. Nothing calls this
    // yet.
    const std::vector<CallBack>& CallBacks() const { return m_simulationCallBack; }

private:
    void Run(size_t position);

    // The last id that was handed out. A rollback doesn't take it back.
    int32_t m_callBackBattleFuncID = 0;

    std::vector<CallBack> m_simulationCallBack;
};
