#pragma once
#include "core/ids.h"
#include "core/ids/battle.h"
#include "engine/base/Fields.h"

// The conditions that an actor is in, such as stunned or caught.
struct Condition {
    ActorConditions value = ActorConditions::None;

    // Is true when every flag of `type` is set, and so always for None.
    bool HasCondition(ActorConditions type) const { return (Bits(value) & Bits(type)) == Bits(type); }

    void SetCondition(ActorConditions flags) { value = ActorConditions(Bits(value) | Bits(flags)); }

    void RemoveCondition(ActorConditions flags) { value = ActorConditions(Bits(value) & ~Bits(flags)); }

    ActorConditions GetValue() const { return value; }

    void SetValue(ActorConditions flags) { value = flags; }

    FIELDS(Condition, value)

private:
    static int32_t Bits(ActorConditions flags) { return static_cast<int32_t>(flags); }
};
