#pragma once
#include "app/scenes/ScreenController.h"
#include "data/model/fighters/Cards.h"

#include <utility>

// Holds the argument of FighterInfoController.
struct SceneLobby_CharacterInfo {
    struct CharacterBaseParam : SceneParam {
        explicit CharacterBaseParam(::CharacterData::CardPtr card, int32_t tab = 0)
            : CharacterData(std::move(card)), Tab(tab)
        {}

        ::CharacterData::CardPtr CharacterData;
        int32_t Tab; // 0 status, 1 skills, 2 profile
    };
};

// What the screen was asked to show.
struct FighterInfoModel {
    CharacterData::CardPtr Character;
    int32_t Tab = 0;
};

// Opens a fighter's information on the tab that the scene's argument names.
class FighterInfoController : public ScreenController {
public:
    static constexpr int32_t FIGHTERINFO_HELPINDEX = 10003;

    bool Enter(const SceneParam* argument) override;
    void OpenUI() override;

private:
    FighterInfoModel m_model;
};
