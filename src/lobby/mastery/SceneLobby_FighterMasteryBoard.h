#pragma once
#include "app/scenes/SceneParam.h"
#include "core/ids.h"
#include "data/model/fighters/Cards.h"

// Holds the argument of Controller_FighterMasteryBoard.
struct SceneLobby_FighterMasteryBoard {
    struct FighterMasteryBoardParam : SceneParam {
        FighterMasteryBoardParam(::CharacterData::CardPtr card, AccountTierGrade grade)
            : CharacterData(std::move(card)), Grade(grade)
        {}

        ::CharacterData::CardPtr CharacterData;
        AccountTierGrade Grade;
    };
};
