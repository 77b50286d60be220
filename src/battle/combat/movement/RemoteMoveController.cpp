#include "battle/combat/movement/RemoteMoveController.h"

#include "app/services/GameDefine.h"
#include "core/time/Time.h"

REGISTER(RemoteMoveController);
REGISTER(RemoteCharacterMoveController);

void RemoteMoveController::Initialize(int64_t ownerId)
{
    AIMoveController::Initialize(ownerId);
    m_previousTime = 0;
    m_remainTime = 0;
}

void RemoteMoveController::Translate()
{
    AIMoveController::Translate();
    m_lastDeltaTime = Time::deltaTime();
}

void RemoteCharacterMoveController::SetPosition(Vec3 place)
{
    RemoteMoveController::SetPosition(place);
    m_predictedPosition = position();
}

void RemoteCharacterMoveController::Stop()
{
    RemoteMoveController::Stop();
    m_predictedPosition = position();
}

void RemoteCharacterMoveController::RecvPosition(Vec3 velocity, Vec3 position, int32_t)
{
    PredictPosition(velocity, position);
}

void RemoteCharacterMoveController::PredictPosition(Vec3 velocity, Vec3 received)
{
    const bool isFirst = m_previousTime == 0;
    m_forceMove = false;
    m_receivedAccel = velocity;
    m_previousTime = static_cast<float>(Time::time());
    if (isFirst) {
        WritePosition(received);
        m_prevReceivedPosition = received;
        return;
    }
    const float height = position().y;
    m_remainTime = GameDefine::positionPacketInterval;
    m_prevReceivedPosition = {received.x, height, received.z};
    m_predictedPosition = {received.x + velocity.x * m_remainTime, height, received.z + velocity.z * m_remainTime};
}

// --- Nothing calls these yet ---

Vec3 RemoteMoveController::AccelByDeltaTime()
{
    if (m_lastDeltaTime == 0)
        m_lastDeltaTime = 0.0001f;
    return instantAccel() / m_lastDeltaTime;
}

void RemoteMoveController::SetPredictMove(bool predict)
{
    m_predictMove = predict;
    if (predict)
        return;
    m_state.velocityInput = {};
    m_predictedPosition = position();
}
