#include "economy/purchase/AgePopups.h"

#include "core/ids/purchase.h"
#include "economy/purchase/AgeLimitController.h"
#include "engine/ui/Text.h"

REGISTER(UIPopup_ShopConfirmAge, "P_ShopConfirmAge_canvas");
REGISTER(UIPopup_AgeBuyLimit, "P_AgeBuyLimit_canvas");

static void ShowAgeBand(ShopCustomersAge band, Text* name, Text* limit)
{
    const AgeLimitController::BandText text = AgeLimitController::AgeBuyLimitText(band);
    name->text = text.name;
    limit->text = text.limit;
}

void UIPopup_ShopConfirmAge::SetData(Then<ShopCustomersAge> chosen)
{
    m_onClickAge = std::move(chosen);
    ShowAgeBand(ShopCustomersAge::AgeUnder16, m_txtAge1, m_txtCash1);
    ShowAgeBand(ShopCustomersAge::Age16to19, m_txtAge2, m_txtCash2);
    ShowAgeBand(ShopCustomersAge::Age20orOlder, m_txtAge3, m_txtCash3);
}

void UIPopup_AgeBuyLimit::SetBand(ShopCustomersAge band)
{
    ShowAgeBand(band, m_txtAge, m_txtLimit);
}
