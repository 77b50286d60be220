#pragma once
#include "app/scenes/ScreenController.h"
#include "economy/gacha/GachaModel.h"

class UIView_Gacha;

// The gacha screen, where the player pages through the gachas, reads their rates and starts a draw.
class Controller_Gacha : public ScreenController {
public:
    void OpenUI() override;

private:
    void SendGacha();
    void SetData();
    void UpdatePickUpList();
    void OnGachaPlay(int32_t slot);
    void OnGachaRate();
    void OnGachaNext();
    void OnGachaPrev();

    GachaModel m_model;
    Ref<UIView_Gacha> m_viewGacha;
};
