#pragma once
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "data/model/goods/Goods.h"

// Lists the goods that the player has just received.
class UIPopup_Reward : public PopupBase, public IFocusPopup {
public:
    // With `useNoti`, a strip below the list says that not everything could be received.
    void SetReward(std::vector<GameData::Goods> rewards, bool useNoti);

private:
    Child<ScrollGrid> m_scrollView;
    Child<Image> m_imgBottomNoti;
    Child<Button> m_btnConfirm;
    FIELDS_OF(UIPopup_Reward, PopupBase, m_scrollView, m_imgBottomNoti, m_btnConfirm)
    METHODS(UIPopup_Reward, (OnClickClose, m_btnConfirm))
};
