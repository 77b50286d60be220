#pragma once
#include "engine/base/Fields.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

class NetworkRequest;

namespace TAV::Vyr::Api::Protocol {
struct BaseResponse;
}

// One reply of the web API, decrypted and unpacked. It lives only during the request's callback.
class WebPacket {
public:
    enum class Format { Json, Protobuf };

    // `request` is the request that was answered, and may be null.
    WebPacket(const NetworkRequest* request, std::string body, Format format = Format::Json);
    ~WebPacket();

    // Tells whether the body is a message whose common part could be read. Otherwise the code is 0.
    bool IsReadable() const { return m_isReadable; }

    bool IsProtoResult() const { return m_format == Format::Protobuf; }

    // 0 means success.
    int32_t ResultCode() const;
    const std::string& ResultMessage() const;

    // The members that every reply may carry: completed quests, fatigue and achievements.
    const TAV::Vyr::Api::Protocol::BaseResponse& Common() const { return *m_common; }

    const NetworkRequest* Request() const { return m_request; }

    // Reads the body as a `Reply`, whatever the code. Returns null when a member has the wrong type. Asking again for
    // the same type costs nothing.
    template <class Reply>
    std::shared_ptr<const Reply> AcquireResult() const
    {
        if (m_replyType != TypeOf<Reply>()) {
            const auto reply = std::make_shared<Reply>();
            m_reply = Read(reply.get(), *TypeOf<Reply>()) ? reply : nullptr;
            m_replyType = TypeOf<Reply>();
        }
        return std::static_pointer_cast<const Reply>(m_reply);
    }

private:
    bool Read(void* message, const TypeInfo& type) const;

    const NetworkRequest* m_request;
    Format m_format;

    // A protobuf reply keeps its bytes, and a JSON reply its tree.
    std::string m_rawData;
    std::unique_ptr<Json> m_json;

    std::unique_ptr<TAV::Vyr::Api::Protocol::BaseResponse> m_common;
    bool m_isReadable = false;

    mutable std::shared_ptr<const void> m_reply;
    mutable const TypeInfo* m_replyType = nullptr;
};

// Receives the reply to a request. OnReply and its kin in Post.h make one.
struct WebResponseCallback {
    std::function<void(const WebPacket&)> receive;

    // Tells whether the reply has the expected form. If it hasn't, nothing of it is applied and the request fails.
    bool (*fits)(const WebPacket&) = nullptr;
};

using WebErrorCallback = std::function<void()>;
