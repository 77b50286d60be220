#pragma once
#include "app/ui/Then.h"

#include <memory>

class NetworkRequest;

// What every sender returns. Most callers ignore it; the others add to the handling of a refusal:
//     web->SendPassList({this, show}).OnErrorOk(SceneManager::GotoLobby);
class WebCall {
public:
    WebCall() = default;

    explicit WebCall(std::weak_ptr<NetworkRequest> request) : m_request(std::move(request)) {}

    // `then` gets a result code other than 0, after the common handling has shown the error.
    WebCall OnRefused(Then<int32_t> then) const;

    // Sets what OK does in the popup of a result code that has no handling of its own.
    WebCall OnErrorOk(std::function<void()> action) const;

    // For what the player can do without: the request covers nothing, and lets his own go first.
    WebCall InBackground() const;

    // Is true while the request is queued, under way or waiting for the player to retry it.
    bool IsPending() const;

private:
    std::weak_ptr<NetworkRequest> m_request;
};
