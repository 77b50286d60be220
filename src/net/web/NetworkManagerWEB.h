#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "net/web/AccountCalls.h"
#include "net/web/ControllerCalls.h"
#include "net/web/ItemCalls.h"
#include "net/web/LogCalls.h"
#include "net/web/RenewCalls.h"

// The client of the web API, reached through NetworkManager::WEB. It is composed of one class for each family of calls.
// A call checks and applies its own reply, and runs its `then` only on success. A caller that is no engine object names
// this component as the owner of its `then`.
class NetworkManagerWEB : public ComponentSingleton<NetworkManagerWEB>,
                          public AccountCalls,
                          public ControllerCalls,
                          public ItemCalls,
                          public LogCalls,
                          public RenewCalls {
public:
    // Tells the player that the account has logged in elsewhere.
    void ProcessLoginDuplication();

    bool IsRequestLock() const;

    FIELDS_OF(NetworkManagerWEB, Component)
};
