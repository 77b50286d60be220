#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "net/web/ReplyAppliers.h"
#include "net/web/ServerConfig.h"
#include "net/web/WebPipeline.h"
#include "net/web/WebResults.h"
#include "net/web/calls/AccountCalls.h"
#include "net/web/calls/ControllerCalls.h"
#include "net/web/calls/ItemCalls.h"
#include "net/web/calls/LogCalls.h"
#include "net/web/calls/PlayerCalls.h"
#include "net/web/calls/PostCalls.h"
#include "net/web/calls/RecordCalls.h"
#include "net/web/calls/RenewCalls.h"
#include "net/web/calls/SessionCalls.h"
#include "net/web/calls/WalletCalls.h"

// The client of the web API, reached through NetworkManager::WEB. It is composed of the queue and of one class for each
// family of calls.
//
// A call checks and applies its own reply, and runs its `then` only on success. A call that is said to be silent hands
// over refusals too, and shows none: its caller looks at ResultCode, and may pass it on to HandleResponse. It ignores
// WebCall::OnRefused and OnErrorOk. Without a reply it asks the player for a retry like any other. A caller that is no
// engine object names NetworkManager::WEB<Component>() as the owner of its `then`.
class NetworkManagerWEB : public ComponentSingleton<NetworkManagerWEB>,
                          public WebPipeline,
                          public WebResults,
                          public ServerConfig,
                          public ReplyAppliers,
                          public AccountCalls,
                          public ControllerCalls,
                          public ItemCalls,
                          public LogCalls,
                          public PlayerCalls,
                          public PostCalls,
                          public RecordCalls,
                          public RenewCalls,
                          public SessionCalls,
                          public WalletCalls {
public:
    void OnCreated() override;

    void OnFrame() override;

    // Drops the addresses, the session and every request, so that no reply of the old session reaches the next one.
    void Reset();

    FIELDS_OF(NetworkManagerWEB, Component)
};
