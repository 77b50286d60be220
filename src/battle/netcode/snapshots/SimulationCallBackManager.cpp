#include "battle/netcode/snapshots/SimulationCallBackManager.h"

#include "battle/netcode/loop/NetCodeManager.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"

#include <algorithm>

using ScheduledCallBack = SimulationCallBackManager::CallBack;

static bool IsPracticeRole(const NetCodeBase& service)
{
    return service.netCodeType == SyncSimulation::NetCodeType::Practice;
}

// The entry ran in `frame` or before it.
static bool WasOverBy(const ScheduledCallBack& entry, int32_t frame)
{
    return frame >= entry.endFrame || (entry.executeFrame != -1 && frame >= entry.executeFrame);
}

static void ScheduleInFrames(ScheduledCallBack& entry, float duration, const NetCodeBase& service)
{
    constexpr int32_t practiceFrames = 3600;
    constexpr float mostFrames = 1e9f;
    entry.framesLeft = FloatConvert::RoundToInt(std::min(duration / service.FixedTime(), mostFrames)) + 1;
    entry.startFrame = service.m_currentFrame;
    entry.lastSeenFrame = entry.startFrame;
    entry.endFrame = entry.startFrame + entry.framesLeft;
    if (IsPracticeRole(service) && entry.endFrame > practiceFrames)
        entry.endFrame -= practiceFrames;
}

static bool AdvanceAndTestDue(ScheduledCallBack& entry, const NetCodeBase& service)
{
    if (!service.m_enableSync)
        return !FloatCompare::GreaterThan(entry.EndTime, static_cast<float>(Time::realtimeSinceStartup()));
    if (!IsPracticeRole(service))
        return entry.endFrame <= service.m_currentFrame;
    if (std::exchange(entry.lastSeenFrame, service.m_currentFrame) != service.m_currentFrame)
        --entry.framesLeft;
    return entry.framesLeft <= 0;
}

SimulationCallBackManager::SimulationCallBackManager()
{
    m_simulationCallBack.reserve(128);
}

int32_t SimulationCallBackManager::AddSimulationCallback(float duration, const InlineAction& action)
{
    const NetCodeBase& service = *NetCodeManager::GetService();
    duration = duration > 0 ? duration : 0;
    CallBack& entry = m_simulationCallBack.emplace_back();
    entry.index = ++m_callBackBattleFuncID;
    entry.callBack = action;
    if (service.m_enableSync) {
        ScheduleInFrames(entry, duration, service);
    } else {
        entry.startTime = static_cast<float>(Time::realtimeSinceStartup());
        entry.EndTime = entry.startTime + duration;
    }
    return entry.index;
}

void SimulationCallBackManager::ExecuteCallBack(int32_t id)
{
    const auto found = std::ranges::find_if(
        m_simulationCallBack, [id](const CallBack& entry) { return entry.index == id && entry.isAvaiable; });
    if (found == m_simulationCallBack.end())
        return;
    const NetCodeBase& service = *NetCodeManager::GetService();
    if (service.m_enableSync)
        found->executeFrame = service.m_currentFrame;
    Run(found - m_simulationCallBack.begin());
}

// The action may change the list, so it runs from a copy.
void SimulationCallBackManager::Run(size_t position)
{
    m_simulationCallBack[position].isAvaiable = false;
    InlineAction action = m_simulationCallBack[position].callBack;
    action();
}

void SimulationCallBackManager::Update()
{
    const NetCodeBase& service = *NetCodeManager::GetService();
    for (size_t i = 0; i < m_simulationCallBack.size(); ++i)
        if (m_simulationCallBack[i].isAvaiable && AdvanceAndTestDue(m_simulationCallBack[i], service))
            Run(i);

    const bool mayRollBack = service.m_enableSync && !IsPracticeRole(service);
    const int32_t oldestSnapshot = service.m_currentFrame - service.MaxPrediction;
    std::erase_if(m_simulationCallBack, [&](const CallBack& entry) {
        return !entry.isAvaiable && (!mayRollBack || WasOverBy(entry, oldestSnapshot));
    });
}

void SimulationCallBackManager::RemoveCallback(int32_t frame)
{
    std::erase_if(m_simulationCallBack,
                  [frame](const CallBack& entry) { return frame < entry.startFrame || WasOverBy(entry, frame); });
    for (CallBack& entry : m_simulationCallBack) {
        entry.isAvaiable = true;
        entry.executeFrame = -1;
    }
}

void SimulationCallBackManager::ClearCallBack()
{
    constexpr int32_t idsPerRound = 1000;
    m_callBackBattleFuncID = NetCodeManager::GetService()->currentRound * idsPerRound;
    m_simulationCallBack.clear();
}
