#pragma once
#include "app/scenes/ScreenController.h"
#include "lobby/jewels/AccountJewelModel.h"

class UIView_AccountJewel;

// The screen on which the account's jewels are raised.
class Controller_AccountJewel : public ScreenController {
public:
    static constexpr int32_t ACCOUNTJEWEL_HELPINDEX = 10011;

    void OpenUI() override;

private:
    // Draws the whole view again from the AccountJewelManager.
    void SetData();
    void UpdateJewelInfo();
    void OnSelectAccountJewel(AccountJewelStatType type);
    void OnSelectMaterial(int32_t option);
    void OnMainJewelEnchant();
    void OnSubJewelEnchant();

    AccountJewelModel m_model;
    Ref<UIView_AccountJewel> m_view;
};
