#pragma once
#include "core/patterns/Singleton.h"
#include "data/model/account/AgeLevel.h"

#include <functional>
#include <optional>
#include <string>

// Keeps the age band that limits a Japanese account's purchases, and asks for it. The server enforces the limits.
class AgeLimitController : public Singleton<AgeLimitController> {
public:
    using Action = std::function<void()>;

    struct BandText {
        std::string name;
        std::string limit;
    };

    // Asks a Japanese account for its band unless that is confirmed. `complete` runs once the server has accepted the
    // answer, at once when there is nothing to ask, and never when the player closes the question.
    void OpenShopConfirmAge(Action complete);

    // Runs one of the two actions, whatever the account's country. Either may be empty.
    void CheckAge(const Action& confirmed, const Action& needChecking) const;

    // An unknown band has the texts of the youngest.
    static BandText AgeBuyLimitText(ShopCustomersAge band);

    void OpenAgeBuyLimitPopup();

    // An absent record changes nothing.
    void UpdateAgeLevel(const std::optional<TAV::Vyr::Api::Protocol::AgeInfo>& info);

    void UpdateAgeLevel(ShopCustomersAge band, DateTime time) { m_ageLevel = {band, time}; }

private:
    void OnClickAge(ShopCustomersAge band);
    void RecvPlayerAgeLevelUpdate(ShopCustomersAge band);

    AgeLevel m_ageLevel;
    Action m_onConfirmAge;
};
