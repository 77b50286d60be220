#pragma once

// The screen in which every duel runs.
class Scene_Multi_Duel {
public:
    // Steps the moving wall, once per simulated frame: after the fighters' late update and before the snapshot.
    void LocalLateUpdate();
};
