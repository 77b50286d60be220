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

// What a packet has to know of a type of reply. ReplyTypeOf gives it.
struct ReplyType {
    const TypeInfo& fields;
    void* (*create)(bool isBare);
    void (*destroy)(void* reply);
};

template <class Reply>
inline constexpr ReplyType ReplyTypeOf{
    .fields = TypeInfoOf<Reply>::info,
    .create = [](bool isBare) -> void* {
        auto* reply = new Reply;
        reply->SetBare(isBare);
        return reply;
    },
    .destroy = [](void* reply) { delete static_cast<Reply*>(reply); },
};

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

    // Reads the body as a reply of this type, whatever the code. Returns null when a member has the wrong type. The
    // reply lives as long as the packet, and asking again for the same type costs nothing.
    const void* AcquireResult(const ReplyType& type) const;

private:
    bool Read(void* message, const TypeInfo& type) const;

    // Tells whether a JSON reply has nothing but what every reply may carry.
    bool IsBare() const;

    const NetworkRequest* m_request;
    Format m_format;

    // A protobuf reply keeps its bytes, and a JSON reply its tree.
    std::string m_rawData;
    std::unique_ptr<Json> m_json;

    std::unique_ptr<TAV::Vyr::Api::Protocol::BaseResponse> m_common;
    bool m_isReadable = false;

    mutable std::shared_ptr<void> m_reply;
    mutable const ReplyType* m_replyType = nullptr;
};

// Receives the reply to a request. OnReply and its kin in Post.h make one.
struct WebResponseCallback {
    // Gets a reply of the type below.
    std::function<void(const void* reply)> receive;

    // The expected form. If the reply hasn't got it, nothing of it is applied and the request fails.
    const ReplyType* type = nullptr;

    // Otherwise a code other than 0 gets the common handling instead.
    bool takesEveryCode = false;
};

using WebErrorCallback = std::function<void()>;
