#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

// Fetches one file from the delivery network, and offers the player a retry when that fails. A routine waits for it
// with `co_await Until(request)`.
class DownloadRequest {
public:
    using RecvCallback = std::function<void(std::string_view bytes)>;

    // Makes the address unique, so that no cache answers. `received` runs only on success.
    static std::shared_ptr<DownloadRequest> Start(std::string url, RecvCallback received);

    bool IsDone() const;
};
