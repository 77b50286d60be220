#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

struct PostReadResponse;

// Leads into the mailbox.
struct PostBoxController {
    static constexpr int32_t STARTPAGE_NO = 1;

    // Settles the store's open purchases, whose goods come by post, reads the first page and changes to the mailbox.
    static void OpenPostBox();

    // A refusal without a message of its own (see WebResults.cpp) leads back to the lobby.
    static WebCall SendPostRead(Then<const PostReadResponse&> then, int32_t pageNo);
};
