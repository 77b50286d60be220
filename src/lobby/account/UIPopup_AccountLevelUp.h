#pragma once
#include "app/ui/PopupBase.h"

// Shows the account's new rank, and how its action points have grown with it.
class UIPopup_AccountLevelUp : public PopupBase {
public:
    // The action points are those before the rise.
    struct Rise {
        int32_t rank = 0;
        int32_t maxAP = 0;
        int32_t maxApIncrement = 0;
        int32_t ap = 0;
        int32_t apIncrement = 0;
    };

    // `onClose` may be empty.
    static void Open(Rise rise, std::function<void()> onClose)
    {
        OpenPopup(&UIPopup_AccountLevelUp::SetData, rise, std::move(onClose));
    }

    void SetOnClickCloseCallback(std::function<void()> onClose) { m_onClickClose = std::move(onClose); }

    void OnClickClose() override;

private:
    void SetData(Rise rise, std::function<void()> onClose);
    void SetRank(int32_t rank);
    void SetAP(const Rise& rise);

    std::function<void()> m_onClickClose;

    std::vector<Child<Text>> m_txtRank = Parts<Text>(1);
    Child<Text> m_txtMaxAP;
    Child<Text> m_txtNextMaxAP;
    Child<Text> m_txtMaxAPIncrement;
    Child<Text> m_txtAP;
    Child<Text> m_txtNextAP;
    Child<Text> m_txtAPIncrement;
    FIELDS_OF(UIPopup_AccountLevelUp, PopupBase, m_txtRank, m_txtMaxAP, m_txtNextMaxAP, m_txtMaxAPIncrement, m_txtAP,
              m_txtNextAP, m_txtAPIncrement)
};
