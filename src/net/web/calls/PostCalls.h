#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

#include <span>

struct PostReadResponse;
struct PostReceiveResponse;

// The calls of the mailbox; the HTTP method is in Post.h. For an empty list of posts nothing is sent, and `then` never
// runs.
class PostCalls {
public:
    WebCall SendPostRead(int32_t pageNo, Then<const PostReadResponse&> then);
    WebCall SendPostReceive(int64_t postNo, Then<const PostReceiveResponse&> then);
    WebCall SendPostReceive(std::span<const int64_t> postNos, Then<const PostReceiveResponse&> then);

    // A failure on the network leads back to the lobby.
    WebCall SendPostDelete(int64_t postNo, Then<const PostReceiveResponse&> then);
    WebCall SendPostDelete(std::span<const int64_t> postNos, Then<const PostReceiveResponse&> then);
};
