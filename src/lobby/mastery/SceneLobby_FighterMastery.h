#pragma once
#include "app/scenes/SceneParam.h"
#include "data/model/fighters/Cards.h"

// Holds the argument of Controller_FighterMastery.
struct SceneLobby_FighterMastery {
    struct FighterMasteryParam : SceneParam {
        explicit FighterMasteryParam(::CharacterData::CardPtr card) : CharacterData(std::move(card)) {}

        ::CharacterData::CardPtr CharacterData;
    };
};
