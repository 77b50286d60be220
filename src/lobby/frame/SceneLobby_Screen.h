#pragma once
#include "app/scenes/SceneBase.h"
#include "app/scenes/ScreenController.h"
#include "lobby/frame/LobbyScreen.h"

// The scene of every lobby screen but the lobby itself. It loads what the screen's row lists, sets music and top menu,
// and leaves the rest to the screen's controller.
class SceneLobby_Screen : public SceneBase {
public:
    explicit SceneLobby_Screen(LobbyScreen screen) : m_screen(std::move(screen)) {}

    // Enters the screen into the SceneFactory.
    static void Register(const LobbyScreen& screen);

    // Returns the controller of the current screen, or null when that is no T.
    template <class T>
    static T* Current()
    {
        return dynamic_cast<T*>(CurrentController());
    }

    void Enter(SceneParamPtr args) override;
    void OnTransitionEnd() override;
    void HandleMessage(const Telegram& telegram) override;
    void EscapeEvent() override;

    bool IsInGameScene() const override { return m_screen.spec.isInGame; }

protected:
    void LoadingProcess() override;
    void Initialize() override;
    void InitializeUI() override;
    void Terminate() override;

private:
    static ScreenController* CurrentController();
    void SetTopMenu() const;
    void ShowFirstHelp() const;

    LobbyScreen m_screen;
    Ref<ScreenController> m_controller;
};
