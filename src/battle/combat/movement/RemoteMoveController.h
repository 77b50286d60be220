#pragma once
#include "battle/combat/movement/AIMoveController.h"

// The movement of a fighter whose positions arrive from another client. No template has this component yet, because
// duels exchange inputs.
class RemoteMoveController : public AIMoveController {
public:
    void Initialize(int64_t ownerId) override;
    void Translate() override;

    virtual void RecvPosition(Vec3 /*velocity*/, Vec3 /*position*/, int32_t /*timeStamp*/) {}

    // Nothing calls these yet.

    bool IsNeedToTeleport(Vec3) const { return false; }

    // The last step's displacement per second.
    Vec3 AccelByDeltaTime();

    // False also stops the input velocity, and predicts the present position.
    void SetPredictMove(bool predict);

    bool PredictMove() const { return m_predictMove; }

    Vec3 predictedPosition() const { return m_predictedPosition; }

    float ForceMoveDistnace = 2;
    bool Started = false;
    int32_t TimeStamp = 0;

    FIELDS_OF(RemoteMoveController, AIMoveController)

protected:
    bool m_forceMove = false;

    // The game time at which the last position arrived, or 0 before the first.
    float m_previousTime = 0;

    // The seconds until the next position is due.
    float m_remainTime = 0;

    Vec3 m_predictedPosition;

private:
    bool m_predictMove = true;
    float m_lastDeltaTime = 0;
};

// Predicts from each received position and velocity where the fighter will be when the next one arrives. No template
// has this component yet.
class RemoteCharacterMoveController : public RemoteMoveController {
public:
    void SetPosition(Vec3 position) override;
    void Stop() override;
    void RecvPosition(Vec3 velocity, Vec3 position, int32_t timeStamp) override;

    FIELDS_OF(RemoteCharacterMoveController, RemoteMoveController)

private:
    void PredictPosition(Vec3 velocity, Vec3 received);

    Vec3 m_prevReceivedPosition;
    Vec3 m_receivedAccel;
};
