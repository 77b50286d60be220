#include "economy/purchase/AgeLimitController.h"

#include "app/ui/UIManager.h"
#include "core/ids/purchase.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/PlayerMessages.h"
#include "economy/purchase/AgePopups.h"
#include "net/NetworkManager.h"
#include "net/web/GameSession.h"
#include "net/web/calls/PlayerCalls.h"

void AgeLimitController::OpenShopConfirmAge(Action complete)
{
    if (!GameSession::JoinedCountryCodeIsJapan())
        return complete();
    CheckAge(complete, [&] {
        m_onConfirmAge = complete;
        UIPopup_ShopConfirmAge::Open({UIManager::Instance, [this](ShopCustomersAge band) { OnClickAge(band); }});
    });
}

void AgeLimitController::CheckAge(const Action& confirmed, const Action& needChecking) const
{
    if (const Action& action = m_ageLevel.IsValidNow() ? confirmed : needChecking)
        action();
}

void AgeLimitController::OnClickAge(ShopCustomersAge band)
{
    NetworkManager::WEB<PlayerCalls>()->Send_PlayerAgeLevelUpdate(
        static_cast<int32_t>(band), {UIManager::Instance, [this, band] { RecvPlayerAgeLevelUpdate(band); }});
}

void AgeLimitController::RecvPlayerAgeLevelUpdate(ShopCustomersAge band)
{
    UpdateAgeLevel(band, DateTimeExts::ServerTimeNow());

    // A match that was found meanwhile has closed the question, and the player is no longer on the way to the shop.
    if (!UIManager::Instance->ContainsAtStack(eUIType::P_ShopConfirmAge_canvas))
        return;
    UIManager::Instance->FindComponent<UIPopup_ShopConfirmAge>(eUIType::P_ShopConfirmAge_canvas)->Close();
    if (const Action goOn = m_onConfirmAge)
        goOn();
}

AgeLimitController::BandText AgeLimitController::AgeBuyLimitText(ShopCustomersAge band)
{
    switch (band) {
    case ShopCustomersAge::Age16to19:
        return {FormatTag("System.Shop.ConfirmAgeButton2Name.Name"),
                FormatTag("System.Shop.ConfirmAgeButton2Description.Name")};
    case ShopCustomersAge::Age20orOlder:
        return {FormatTag("System.Shop.ConfirmAgeButton3Name.Name"),
                FormatTag("System.Shop.ConfirmAgeButton3Description.Name")};
    default:
        return {FormatTag("System.Shop.ConfirmAgeButton1Name.Name"),
                FormatTag("System.Shop.ConfirmAgeButton1Description.Name")};
    }
}

void AgeLimitController::OpenAgeBuyLimitPopup()
{
    OpenPopup(&UIPopup_AgeBuyLimit::SetBand, m_ageLevel.ageLevel);
}

void AgeLimitController::UpdateAgeLevel(const std::optional<api::AgeInfo>& info)
{
    if (info)
        m_ageLevel.TakeAgeInfo(*info);
}
