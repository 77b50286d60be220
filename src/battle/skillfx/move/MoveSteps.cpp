#include "battle/skillfx/move/MoveSteps.h"

#include "battle/combat/movement/Movement.h"
#include "battle/entities/fighter/Character.h"
#include "core/math/FloatCompare.h"

std::optional<float> MoveSteps::Progress(float previousKeyTime, float keyTime, float time)
{
    const float length = keyTime - previousKeyTime;
    if (!FloatCompare::GreaterThan(length, 0.001f))
        return std::nullopt;
    return std::clamp((time - previousKeyTime) / length, 0.0f, 1.0f);
}

void MoveSteps::Apply(Actor& owner, Vec3 step, Opponent opponent)
{
    auto* pusher = opponent == Opponent::Push ? dynamic_cast<Character*>(&owner) : nullptr;
    if (pusher && FloatCompare::GreaterOrEqualTo(Dot(step, owner.transform->Forward()), 0))
        pusher->MoveAColliderActor(step);
    owner.movement->AddTranslate(step);
}
