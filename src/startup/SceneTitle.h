#pragma once
#include "app/scenes/SceneBase.h"

// Shows the title while the publisher's SDK signs the player in, and then hands over to the login.
class SceneTitle : public SceneBase {
public:
    void Enter(SceneParamPtr args) override;

    void EscapeEvent() override {}

private:
    void Initialize() override;
    void InitializeUI() override;
    static void StartGameService();
};
