#pragma once
#include "app/scenes/ScreenController.h"
#include "app/ui/Then.h"
#include "economy/controllers/ControllerItemAddStatModel.h"
#include "economy/controllers/Equipment.h"

class UIView_ControllerItemInfo;

// The screen of one controller. It tests each action, and leaves prices and requests to the action's popup.
class Controller_ControllerItemInfo : public ScreenController {
public:
    bool Enter(const SceneParam* argument) override;
    void OpenUI() override;

    // Goes back when the player doesn't own the controller.
    void OnTransitionEnd() override;

    bool LeaveMode() override;

private:
    // Reads the controller again, which drops the points that aren't confirmed.
    void SetData();
    void OnItemsChanged(const std::vector<Equipment::Item>&);
    Then<> Refresh();

    void OnItemLevelUp();
    void OnItemRepair();
    void OnItemMint();
    void OnItemEquip();
    void SendEquip(bool equips);
    void OnItemSealing();
    bool AllowsSealing() const;
    void OnSelectSocket(int32_t slot);
    void OnStatStep(bool (ControllerItemAddStatModel::*step)(int32_t), int32_t statType);
    void OnConfirmAddStat(bool isConfirmed);

    int64_t m_assetId = 0;
    Equipment::Item m_item;
    ControllerItemAddStatModel m_points;
    Ref<UIView_ControllerItemInfo> m_view;
};
