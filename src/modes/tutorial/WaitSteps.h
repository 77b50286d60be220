#pragma once
// The steps of the tutorial in which the player tries a move.
#include "battle/Fwd.h"
#include "core/ids.h"
#include "core/ids/lobby.h"
#include "modes/tutorial/ITutorialStep.h"

#include <set>
#include <string>

class Character;

// Hides the coach, shows a guide line, and watches the fighters until the move is made and the player's fighter stands
// still again.
class WaitStep : public ITutorialStep {
public:
    // After a failure, the tutorial goes on at step `failIndex`.
    explicit WaitStep(std::string msg, int32_t failIndex = 0) : m_msg(std::move(msg)), m_failIndex(failIndex) {}

    void Do() final;
    void Update() final;
    void Done() override;
    void OnFail() final;

protected:
    // Places the fighters and enables the lesson's buttons.
    virtual void Prepare(Character& pupil, Character& opponent) = 0;

    // Runs in each step of the simulation until the move is made or has failed.
    virtual void Watch(Character& pupil, Character& opponent) = 0;

    // Runs in each step of the simulation in which the move is made and the pupil is idle.
    virtual void Settle() { Status = StepStatus::DONE; }

    // The move is made. A key that the player still holds would keep the pupil from standing still, so the pupil obeys
    // no input until the coach has spoken.
    void Complete();

    // Counts this step of the simulation, and tells whether the counted ones add up to more than `seconds`.
    bool HasWaited(float seconds);

    // Lets the opponent begin to attack after that time. Returns true when it was attacking already.
    bool AttackAfter(float seconds);

private:
    std::string m_msg;
    int32_t m_failIndex;
    float m_deltaTime = 0; // seconds
};

// Waits until the player has walked both ways.
class MoveStep : public WaitStep {
public:
    using WaitStep::WaitStep;

private:
    void Prepare(Character&, Character&) override {}

    void Watch(Character& pupil, Character& opponent) override;

    bool m_moveLeft = false;
    bool m_moveRight = false;
};

// Waits for hits with one kind of attack. It fails when a finish or ultimate skill has missed and can't be cast again.
class AttackWaitStep : public WaitStep {
public:
    // None stands for the combo, which must have brought the opponent's hits to `targetCount`. ActiveSkill_1 stands for
    // all three active skills, each of which must hit once.
    AttackWaitStep(SkillSlotType targetSkillType, std::string msg, int32_t targetCount, int32_t failIndex)
        : WaitStep(std::move(msg), failIndex), m_targetSkillType(targetSkillType), m_targetCount(targetCount)
    {}

private:
    void Prepare(Character& pupil, Character& opponent) override;
    void Watch(Character& pupil, Character& opponent) override;
    void Settle() override;
    void WatchActiveSkills();
    void WatchRageSkill(const Character& pupil, AnimationState state);

    SkillSlotType m_targetSkillType;
    int32_t m_targetCount;
    std::set<SkillSlotType> m_hitedSkillType;
};

// Lets the opponent attack at half speed, and waits until more than `targetCount` hits are guarded.
class GuardWaitStep : public WaitStep {
public:
    GuardWaitStep(std::string msg, int32_t targetCount, int32_t failRetStep)
        : WaitStep(std::move(msg), failRetStep), m_targetCount(targetCount)
    {}

    void Done() override;

private:
    void Prepare(Character& pupil, Character& opponent) override;
    void Watch(Character& pupil, Character& opponent) override;

    int32_t m_targetCount;
};

// Waits for a roll out of the opponent's combo. It fails when the player has taken too many hits.
class RollWaitStep : public WaitStep {
public:
    using WaitStep::WaitStep;

    void Done() override;

private:
    void Prepare(Character& pupil, Character& opponent) override;
    void Watch(Character& pupil, Character& opponent) override;
};

// Waits until the escape skill hits the attacking opponent. It fails when the hits taken have filled the rage.
class EscapeWaitStep : public WaitStep {
public:
    using WaitStep::WaitStep;

private:
    void Prepare(Character& pupil, Character& opponent) override;
    void Watch(Character& pupil, Character& opponent) override;
};

// Waits until max mode has begun and run out. While it lasts, every button may be used.
class MaxModeWaitStep : public WaitStep {
public:
    using WaitStep::WaitStep;

private:
    void Prepare(Character& pupil, Character& opponent) override;
    void Watch(Character& pupil, Character& opponent) override;

    // Max mode has been seen.
    bool m_maxMode = false;
};
