#pragma once
// What the senders in calls/ are made of. "Post" is the HTTP method here; the mailbox is in calls/PostCalls.h.
#include "data/messages/MessageBase.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkRequest.h"
#include "net/web/ReplyAppliers.h"
#include "net/web/WebPipeline.h"
#include "net/web/WebResults.h"

// The request of a call that has no parameters.
using BareRequest = WEBAPI::WEBRequestBase;

// Queues a call. Without a callback only the reply's common part is applied.
template <class Request>
WebCall Post(std::string_view path, const Request& request, WebResponseCallback callback = {}, WebOptions options = {})
{
    return NetworkManager::WEB<WebPipeline>()->SendPacketProto(path, &request, *TypeOf<Request>(), std::move(callback),
                                                               std::move(options));
}

// Runs `handle` with the reply when its code is 0. Any other code gets the common handling.
template <class Reply, class Handler>
WebResponseCallback OnReply(Handler handle)
{
    return {
        .receive = [handle = std::move(handle)](const void* reply) { handle(*static_cast<const Reply*>(reply)); },
        .type = &ReplyTypeOf<Reply>,
    };
}

// Runs `handle` with the reply whatever its code, and shows nothing.
template <class Reply, class Handler>
WebResponseCallback OnAnyReply(Handler handle)
{
    WebResponseCallback callback = OnReply<Reply>(std::move(handle));
    callback.takesEveryCode = true;
    return callback;
}

// Checks a reply that has nothing but its code.
inline WebResponseCallback OnSuccess(Then<> then)
{
    return OnReply<WEBAPI::WEBResponseBase>([then = std::move(then)](const WEBAPI::WEBResponseBase&) { then(); });
}

// Checks a reply and hands it to the screen, which applies it.
template <class Reply>
WebResponseCallback HandOver(Then<const Reply&> then)
{
    return OnReply<Reply>(std::move(then));
}

// Whether Apply parses a bare reply too. For most calls that would only wipe what the client knows.
enum class BareReplies { Skip, Parse };

// Checks a reply and applies it, even when the screen is gone. The screen then gets what `parse` returns, or else the
// reply itself if it asks for that. A `parse` that returns something sees bare replies too.
template <class Reply, class Result, class... Shown>
WebResponseCallback Apply(Result (*parse)(const Reply&), Then<Shown...> then, BareReplies bare = BareReplies::Skip)
{
    return OnReply<Reply>([parse, then = std::move(then), bare](const Reply& reply) {
        if constexpr (!std::is_void_v<Result>) {
            then(parse(reply));
        } else {
            if (bare == BareReplies::Parse || !reply.IsBare())
                parse(reply);
            if constexpr (sizeof...(Shown) == 0)
                then();
            else
                then(reply);
        }
    });
}

// Applies a reply whose code is 0, and hands over every reply. The caller deals with the other codes.
template <class Reply, class Parser>
WebResponseCallback ApplySilently(Parser parse, Then<const Reply&> then)
{
    return OnAnyReply<Reply>([parse = std::move(parse), then = std::move(then)](const Reply& reply) {
        if (reply.ResultCode == 0)
            parse(reply);
        then(reply);
    });
}
