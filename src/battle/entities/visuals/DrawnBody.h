#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/scene/Component.h"

#include <array>

// Gives a fighter's body a weight that only the drawing sees. For the fight a fighter turns to the other side at once;
// here the turn takes a moment and a step. While a hit holds the body, it trembles, and a knock-down by a low blow
// starts with the legs.
//
// What is drawn follows from the frames that were simulated, whether for the first time or again. So a turn that a
// rollback takes back is gone, one that is played again doesn't start over, and a pause holds it.
class DrawnBody : public Component {
public:
    void SetActor(const Actor* actor) { m_actor = actor; }

    void OnCreated() override;
    void OnLateFrame() override;
    void OnDisabled() override;

    // The part of a turn that is still to come: 1 when the fighter has just turned for the fight, and 0 without a turn.
    float RemainingTurn() const;

private:
    // What the fighter did in one simulated frame.
    struct Step {
        int32_t frame = -1;
        Movement_Direction direction{};
        float x = 0;
        float remainingTurn = 0;
    };

    // One bone, and that of the other side. A bone in the middle is its own twin.
    struct Bone {
        Ref<const Transform> bone;
        Ref<const Transform> twin;

        // The degrees by which the joint bends in the middle of a turn, and when a blow takes the legs away.
        float stepBend = 0;
        float sweepBend = 0;
    };

    const Step* StepOf(int32_t frame) const;
    void Record();
    float RemainingTurnAfter(const Step& last, const Step& now) const;
    void FindBones();
    void AddBonesBelow(const Transform& parent);
    void DrawLimbs(float turn, float sweep);
    float HeightOfLowerFoot() const;
    void DrawInPlace();

    // A rollback leads back over fewer frames than this.
    std::array<Step, 64> m_steps;

    Ref<const Actor> m_actor;
    std::vector<Bone> m_bones;

    // The model whose bones these are.
    Ref<const Transform> m_model;

    bool m_isDrawnElsewhere = false;
};
