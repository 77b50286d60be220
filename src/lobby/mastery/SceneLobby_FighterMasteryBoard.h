#pragma once
#include "app/scenes/SceneParam.h"
#include "core/ids.h"
#include "data/model/fighters/Cards.h"

// The screen of one grade's board of a fighter's mastery.
struct SceneLobby_FighterMasteryBoard {
    struct FighterMasteryBoardParam : SceneParam {
        FighterMasteryBoardParam(::CharacterData::CardPtr card, AccountTierGrade grade)
            : CharacterData(std::move(card)), Grade(grade)
        {}

        ::CharacterData::CardPtr CharacterData;
        AccountTierGrade Grade;
    };
};
