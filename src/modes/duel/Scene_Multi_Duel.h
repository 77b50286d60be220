#pragma once
#include <memory>

class Controller_Multi_Duel;

// The screen in which every duel runs.
class Scene_Multi_Duel {
public:
    Controller_Multi_Duel* Controller() const { return controller.get(); }

    // Steps the moving wall, once per simulated frame: after the fighters' late update and before the snapshot.
    void LocalLateUpdate();

private:
    std::shared_ptr<Controller_Multi_Duel> controller;
};
