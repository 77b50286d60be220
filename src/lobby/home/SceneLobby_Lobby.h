#pragma once
#include "app/scenes/SceneBase.h"

class Controller_Lobby;

// The home screen, and the bottom of the scene stack. The back key never leaves it.
class SceneLobby_Lobby : public SceneBase {
public:
    void Enter(SceneParamPtr args) override;
    void UpdateScene() override;

    void EscapeEvent() override {}

    // A fight changes the record that the lobby shows. Other screens change nothing that it doesn't know.
    bool AwaitsAnswers() const override;

    // Is new in every visit.
    Ref<Controller_Lobby> Controller;

protected:
    void LoadingProcess() override;
    void Initialize() override;
    void InitializeUI() override;
    void Terminate() override;

private:
    void LoadingEnd();

    // The next frame hides the loading screen and destroys the views of other screens.
    bool m_deleteObject = false;
};
