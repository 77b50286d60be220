#include "net/web/WebPacket.h"

#include "core/text/StringExts.h"
#include "data/messages/MessageBase.h"

#include <nlohmann/json.hpp>

static std::unique_ptr<Json> ParseReplyObject(std::string_view text)
{
    try {
        auto json = std::make_unique<Json>(ParseJson(text));
        return json->is_object() ? std::move(json) : nullptr;
    } catch (const std::runtime_error&) {
        // The parser's message quotes the body, so it stays out of the log.
        return nullptr;
    }
}

WebPacket::WebPacket(const NetworkRequest* request, std::string body, Format format)
    : m_request(request), m_format(format), m_common(std::make_unique<api::BaseResponse>())
{
    if (IsProtoResult())
        m_rawData = std::move(body);
    else
        m_json = ParseReplyObject(body);

    m_isReadable = Read(m_common.get(), *TypeOf<api::BaseResponse>());
    if (!m_isReadable)
        *m_common = {};
}

WebPacket::~WebPacket() = default;

int32_t WebPacket::ResultCode() const
{
    return m_common->ResultCode;
}

const std::string& WebPacket::ResultMessage() const
{
    return m_common->ResultMessage;
}

const void* WebPacket::AcquireResult(const ReplyType& type) const
{
    if (m_replyType != &type) {
        m_replyType = &type;
        m_reply = {type.create(IsBare()), type.destroy};
        if (!Read(m_reply.get(), type.fields))
            m_reply.reset();
    }
    return m_reply.get();
}

bool WebPacket::Read(void* message, const TypeInfo& type) const
{
    if (IsProtoResult())
        return ReadProtobuf(message, type, m_rawData);
    return m_json && ReadJson(message, type, *m_json);
}

bool WebPacket::IsBare() const
{
    if (!m_json)
        return false;
    const std::span<const Field> common = TypeOf<api::BaseResponse>()->fields();
    for (const auto& [name, value] : m_json->items())
        if (!value.is_null() && !std::ranges::any_of(common, [&](const Field& field) {
                return StringExts::EqualsIgnoreCase(field.name, name);
            }))
            return false;
    return true;
}
