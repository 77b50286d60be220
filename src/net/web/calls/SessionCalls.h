#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

namespace TAV::Vyr::Api::Protocol {
struct AgreeResponse;
struct SessionCreateResponse;
struct SessionInfoResponse;
struct SessionStartResponse;
} // namespace TAV::Vyr::Api::Protocol

struct ChannelAccount;

// The calls that open the web session, create the account and look up the account of a sign-in channel.
class SessionCalls {
public:
    // Is silent. The login goes through GameSession::StartGameSession.
    WebCall Send_SessionStart(std::string secureKey, Then<const api::SessionStartResponse&> then);

    // A reply without a route offers a restart, and doesn't run `then`.
    WebCall Send_SessionCreate(std::string nickname, int32_t characterIndex, Then<> then);

    // Asks which account a player id holds. Is silent; Parse_SessionInfo reads the reply.
    WebCall Send_SessionInfo(std::string playerId, OTPMenuLocation location,
                             Then<const api::SessionInfoResponse&> then);

    // Applies the reply, and returns whether the account exists.
    static bool Parse_SessionStart(const api::SessionStartResponse& reply);

    static void TakeTableSecureKey(const api::SessionStartResponse& reply);

    // Returns false, and applies nothing, when the reply has no route.
    static bool Parse_SessionCreate(const api::SessionCreateResponse& reply);

    static ChannelAccount Parse_SessionInfo(const api::SessionInfoResponse& reply);

    // Nothing calls these yet.

    // Tells `then` whether the terms were agreed to on this device.
    WebCall Send_SessionAgree(Then<bool> then);

    static bool Parse_SessionAgree(const api::AgreeResponse& reply);
};
