#pragma once
#include "app/scenes/ScreenController.h"
#include "economy/controllers/ControllerItemManager.h"

class UIView_ControllerItem;

// The screen of the equipped controller, with what it has earned today and the mystery boxes.
class Controller_ControllerItem : public ScreenController {
public:
    static constexpr int32_t CONTROLLER_HELPINDEX = 10004;
    static constexpr int32_t CONTROLLER_HELPINDEX_ONESHOT = 201;

    void OpenUI() override;

private:
    void Show();
    void OnUpdateControllerItem();
    void OnOpenDetails();
    void OnMysteryBoxPopup(int32_t boxNo);
    void OnSelectSocket(int32_t slot);

    Ref<UIView_ControllerItem> m_view;
};
