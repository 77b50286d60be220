#pragma once
#include "battle/Fwd.h"
#include "core/patterns/StateMachine.h"

// Gives a state class its only object. All actors share it, so a state keeps no data.
template <class Self, class Base>
class SharedState : public Base {
public:
    static Self* Instance()
    {
        static Self state;
        return &state;
    }
};

template <class Self>
using FighterState = SharedState<Self, StateBase<Character>>;

template <class Self>
using PetState = SharedState<Self, StateBase<Pet>>;
