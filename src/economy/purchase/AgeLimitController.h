#pragma once
#include "core/diagnostics/NotBuilt.h"
#include "core/patterns/Singleton.h"
#include "net/web/messages/PlayerMessages.h"

// Keeps the age band that limits a Japanese account's purchases.
class AgeLimitController : public Singleton<AgeLimitController> {
public:
    void OpenAgeBuyLimitPopup() { return NotBuilt("AgeLimitController::OpenAgeBuyLimitPopup"); }

    // An absent record changes nothing.
    void UpdateAgeLevel(const std::optional<api::AgeInfo>&) { return NotBuilt("AgeLimitController::UpdateAgeLevel"); }
};
