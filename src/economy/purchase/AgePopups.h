#pragma once
#include "app/ui/PopupBase.h"
#include "core/ids.h"
#include "core/ids/purchase.h"

// Asks for the player's age band. It stays open after a choice, until the server has accepted that.
class UIPopup_ShopConfirmAge : public PopupBase {
public:
    static void Open(Then<ShopCustomersAge> chosen) { OpenPopup(&UIPopup_ShopConfirmAge::SetData, std::move(chosen)); }

private:
    void SetData(Then<ShopCustomersAge> chosen);

    void OnClickAge1() { m_onClickAge(ShopCustomersAge::AgeUnder16); }

    void OnClickAge2() { m_onClickAge(ShopCustomersAge::Age16to19); }

    void OnClickAge3() { m_onClickAge(ShopCustomersAge::Age20orOlder); }

    Then<ShopCustomersAge> m_onClickAge;

    Child<Text> m_txtAge1;
    Child<Text> m_txtCash1;
    Child<Text> m_txtAge2;
    Child<Text> m_txtCash2;
    Child<Text> m_txtAge3;
    Child<Text> m_txtCash3;
    FIELDS_OF(UIPopup_ShopConfirmAge, PopupBase, m_txtAge1, m_txtCash1, m_txtAge2, m_txtCash2, m_txtAge3, m_txtCash3)
    METHODS(UIPopup_ShopConfirmAge, OnClickAge1, OnClickAge2, OnClickAge3)
};

// Shows the player's age band and its spending limit.
class UIPopup_AgeBuyLimit : public PopupBase {
public:
    void SetBand(ShopCustomersAge band);

private:
    Child<Text> m_txtAge;
    Child<Text> m_txtLimit;
    FIELDS_OF(UIPopup_AgeBuyLimit, PopupBase, m_txtAge, m_txtLimit)
};
