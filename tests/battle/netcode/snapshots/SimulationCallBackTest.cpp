#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "engine/system/Application.h"

#include <gmock/gmock.h>

namespace {
class FrameCallbacks : public testing::Test {
protected:
    void SetUp() override
    {
        Application::Start({.headless = true});
        m_service = NetCodeManager::GetService();
        m_service->m_enableSync = true;
        m_service->m_fixedTime = 1 / 60.0f;
        m_service->MaxPrediction = 12;
        m_service->m_currentFrame = 100;
    }

    int32_t Add(float seconds)
    {
        return m_callbacks.AddSimulationCallback(seconds, [this] { m_runs.push_back(m_service->m_currentFrame); });
    }

    void RunTo(int32_t frame)
    {
        while (m_service->m_currentFrame != frame) {
            m_service->m_currentFrame = (m_service->m_currentFrame + 1) % 3600;
            m_callbacks.Update();
        }
    }

    void RollBackTo(int32_t frame)
    {
        m_service->m_currentFrame = frame;
        m_callbacks.RemoveCallback(frame);
    }

    NetCodeBase* m_service = nullptr;
    SimulationCallBackManager m_callbacks;

    // The frames in which an action ran.
    std::vector<int32_t> m_runs;
};

TEST_F(FrameCallbacks, RunAgainOnlyAfterARollbackPastThem)
{
    Add(0.5f);
    RunTo(142);
    RollBackTo(130);
    RunTo(135);
    RollBackTo(131);
    RunTo(150);
    EXPECT_THAT(m_runs, testing::ElementsAre(131, 131));
}

TEST_F(FrameCallbacks, ARollbackForgetsWhatWasAddedLater)
{
    Add(0);
    RunTo(101);
    Add(0);
    RollBackTo(100);
    RunTo(110);
    EXPECT_THAT(m_runs, testing::ElementsAre(101, 101));
}

TEST_F(FrameCallbacks, AnEarlyRunCanBeTakenBack)
{
    const int32_t id = Add(0.5f);
    RunTo(110);
    m_callbacks.ExecuteCallBack(id);
    m_callbacks.ExecuteCallBack(id);
    RollBackTo(105);
    RunTo(150);
    EXPECT_THAT(m_runs, testing::ElementsAre(110, 131));
    EXPECT_TRUE(m_callbacks.CallBacks().empty());
}

TEST_F(FrameCallbacks, APracticeCountsAcrossTheWrapOfItsFrames)
{
    m_service->netCodeType = SyncSimulation::NetCodeType::Practice;
    RunTo(3569);
    Add(0.5f);
    RunTo(3590);
    Add(0.5f);
    RunTo(21);
    EXPECT_THAT(m_runs, testing::ElementsAre(0, 21));
    EXPECT_TRUE(m_callbacks.CallBacks().empty());
}

TEST_F(FrameCallbacks, AnActionMayAddManyOthers)
{
    m_callbacks.AddSimulationCallback(0, [this] {
        for (int32_t i = 0; i < 500; ++i)
            Add(0);
    });
    RunTo(102);
    EXPECT_EQ(m_runs, std::vector<int32_t>(500, 102));
}
} // namespace
