#pragma once
#include "app/scenes/ScreenController.h"
#include "lobby/fighters/FighterListModel.h"

// The screen that shows all fighters.
class Controller_FighterList : public ScreenController {
public:
    static constexpr int32_t FIGHTERLIST_HELPINDEX = 10002;
    static constexpr int32_t FIGHTERLIST_HELPINDEX_ONESHOT = 101;

    void OpenUI() override;

    void Terminate() override { m_model.Release(); }

private:
    FighterListModel m_model;
};
