#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/scene/Component.h"

#include <array>

// Gives a fighter's body a weight that only the drawing sees. For the fight a fighter turns to the other side at once;
// here the turn takes a moment and a step. A body trembles while a hit holds it, falls legs first when a low blow has
// struck it, trails its limbs in the air, and is seen on its way when a skill pulls it to another place.
//
// All of this follows from the frames that were simulated, whether for the first time or again. So a turn that a
// rollback takes back is gone, one that is played again doesn't start over, and a pause holds it. Only the way from one
// stance to the next starts from what was drawn last, and so does the way to the place to which a rollback has moved
// the body.
class DrawnBody : public Component {
public:
    void SetActor(const Actor* actor) { m_actor = actor; }

    void OnCreated() override;
    void OnLateFrame() override;
    void OnDisabled() override;

    // Draws the body where the fight has it from now on. Call this when a fighter is put somewhere else, and no skill
    // has pulled it there.
    void ForgetPlace();

    // The part of a turn that is still to come: 1 when the fighter has just turned for the fight, and 0 without a turn.
    float RemainingTurn() const;

private:
    // What the fighter did in one simulated frame.
    struct Step {
        int32_t frame = -1;
        Movement_Direction direction{};
        Vec3 position;
        bool isAttacking = false;
        float remainingTurn = 0;

        // How far the body still is from its place.
        Vec3 remainingWay;

        Vec3 DrawnPosition() const { return position + remainingWay; }
    };

    // How far a joint bends in each motion.
    struct Bend;

    struct Bone {
        Ref<const Transform> bone;

        // The same bone of the other side. A bone in the middle is its own twin.
        Ref<const Transform> twin;

        const Bend* bend = nullptr;

        // As it was drawn last, and as it was drawn last before the present stance.
        Quat drawn;
        Quat before;
    };

    // How much of each motion shows at present. 0 is nothing.
    struct Motion {
        float turn = 0;
        float sweep = 0;
        float flight = 0; // up to -1 on the way up, and up to 1 on the way down
        float change = 0; // from the last stance to this one

        bool operator==(const Motion&) const = default;
    };

    // Where a body hangs in the world, and to where its head points.
    struct Posture {
        Vec3 pelvis;
        Vec3 up;
    };

    const Step* StepOf(int32_t frame) const;
    void Record();
    const Step* PresentStep() const;
    float RemainingTurnAfter(const Step& last, const Step& now) const;
    Vec3 RemainingWayAfter(const Step& last, const Step& now) const;
    void FindBones();
    void AddBonesBelow(const Transform& parent);
    void UpdateCorrection();
    void UpdateTurn();
    void UpdateStance();
    void DrawLimbs(const Motion& motion);
    Posture DrawnPosture() const;
    void DrawInGrip(float share);
    float LowestHeight() const;
    void DrawInPlace();

    // A rollback leads back over fewer frames than this.
    std::array<Step, 64> m_steps;

    Ref<const Actor> m_actor;
    std::vector<Bone> m_bones;

    // The model whose bones these are.
    Ref<const Transform> m_model;

    bool m_isDrawnElsewhere = false;

    // The frame that was drawn last, as it was then.
    Step m_lastDrawn;

    // How far the body is still drawn from where a rollback has put it.
    Vec3 m_correction;

    // What is left of the turn, and of the way from the last stance into this one: from 1 to 0.
    float m_turn = 0;
    float m_change = 0;

    AnimationState m_stance{};
    bool m_isFallen = false;

    // How high above the feet's place the lowest part of the body was drawn last, and before the present stance.
    float m_lowestDrawn = 0;
    float m_lowestBefore = 0;

    // Whether somebody holds the fighter, and whether the present change is that from the grip.
    bool m_isHeld = false;
    bool m_isLetGo = false;

    // As it was drawn last in a grip.
    Posture m_inGrip;
};
