#include "net/realtime/handlers/MatchingPacketHandler.h"

#include "engine/base/Reset.h"

static const bool s_resetsEstimatedTime = OnReset([] { MatchingPacketHandler::m_matchingEstimatedTime = 0; });

void MatchingPacketHandler::HandlePacket(const c2s::Response& response)
{
    switch (response.type()) {
    case c2s::MATCH_RESPONSE:
        if (response.has_match_response() && response.match_response().result_type() == c2s::SUCCESS)
            m_matchingEstimatedTime = response.match_response().waiting_time();
        return Pass(onMatchResponse, response.has_match_response(), response.match_response());
    case c2s::MATCH_CANCEL_RESPONSE:
        return Pass(onMatchCancelResponse, response.has_match_cancel_response(), response.match_cancel_response());
    case c2s::MATCH_READY_NOTIFY: return Pass(onMatchReadyNotify);
    case c2s::MATCH_ACCEPT_REFUSE_NOTIFY:
        return Pass(onMatchAcceptRefuseNotify, response.has_match_accept_refuse_notify(),
                    response.match_accept_refuse_notify());
    case c2s::MATCH_COMPLETE_NOTIFY:
        return Pass(onMatchCompleteNotify, response.has_match_complete_notify(), response.match_complete_notify());
    default: return;
    }
}
