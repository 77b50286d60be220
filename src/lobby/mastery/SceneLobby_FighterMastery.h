#pragma once
#include "app/scenes/SceneParam.h"
#include "data/model/fighters/Cards.h"

// The screen of a fighter's mastery.
struct SceneLobby_FighterMastery {
    struct FighterMasteryParam : SceneParam {
        explicit FighterMasteryParam(::CharacterData::CardPtr card) : CharacterData(std::move(card)) {}

        ::CharacterData::CardPtr CharacterData;
    };
};
