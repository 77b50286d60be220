#pragma once
#include "app/scenes/ScreenController.h"

class GachaData;
class UIView_GachaFighter;

// The scene that reveals what a summon has brought. Every way out leads to the results.
class Controller_GachaFighter : public ScreenController {
public:
    // Needs a GachaParam.
    bool Enter(const SceneParam* argument) override;

    void OpenUI() override;

    // Follows the cues of the view's cutscene.
    void HandleMessage(const Telegram& telegram) override;

    bool LeaveMode() override;
    void Terminate() override;

private:
    void OnGachaFighterInfo();
    void OnGachaResult();

    std::shared_ptr<GachaData> m_gachaData;
    Ref<UIView_GachaFighter> m_viewGachaFighter;
};
