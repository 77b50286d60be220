#pragma once
#include "app/ui/PopupBase.h"
#include "app/ui/Then.h"
#include "engine/math/Math.h"
#include "engine/scene/Child.h"

class CanvasUnit_CommonReward;

namespace GameData {
class Goods;
}

// Asks for a new nickname, and shows what the change costs.
class UIPopup_ChangeNickName : public PopupBase {
public:
    // Each of these two hides what the other shows.
    void SetPrice(const GameData::Goods& price);
    void SetFree(std::string text);

    void SetCallback(Then<const std::string&> entered) { onChangeNickName = std::move(entered); }

    void SetNicknameText(std::string text);

    // Only dims the button: a tap still tells the player what is lacking.
    void EnableChangeButton(bool enable);

private:
    void OnClickOk();

    Then<const std::string&> onChangeNickName;

    Child<TextField> m_inputNickName;
    Child<SceneObject> m_objFreeBtn;
    Child<Text> m_txtFree;
    Child<SceneObject> m_objPriceBtn;
    Child<CanvasUnit_CommonReward> m_unitPrice;
    Child<Text> m_txtPriceCount;
    Child<Button> m_btnChange;
    Color m_disableButtonColor{0.5f, 0.5f, 0.5f, 1};
    FIELDS_OF(UIPopup_ChangeNickName, PopupBase, m_inputNickName, m_objFreeBtn, m_txtFree, m_objPriceBtn, m_unitPrice,
              m_txtPriceCount, m_btnChange, m_disableButtonColor)
    METHODS(UIPopup_ChangeNickName, (OnClickOk, m_btnChange))
};
