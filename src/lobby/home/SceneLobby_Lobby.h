#pragma once
#include "app/scenes/SceneBase.h"

// The lobby of a client that doesn't sign in: it opens the set-up of practice, and behind that offers the options and
// the way out.
class SceneLobby_Lobby : public SceneBase {
public:
    void Enter(SceneParamPtr args) override;
    void EscapeEvent() override;

protected:
    void LoadingProcess() override;
    void Initialize() override;
    void InitializeUI() override;
};
