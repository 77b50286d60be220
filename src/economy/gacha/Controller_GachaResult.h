#pragma once
#include "app/scenes/ScreenController.h"

class GachaData;

// The scene of a summon's results. It is left only through its popup.
class Controller_GachaResult : public ScreenController {
public:
    // Needs a GachaParam.
    bool Enter(const SceneParam* argument) override;

    void OpenUI() override;

    bool LeaveMode() override { return true; }

private:
    std::shared_ptr<GachaData> m_gachaData;
};
