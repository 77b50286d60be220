#include "net/web/VyrHttpRequest.h"

#include "engine/services/Http.h"

#include <fmt/format.h>

// --- Nothing calls these yet ---

static std::string EscapeForForm(std::string_view text)
{
    std::string escaped;
    for (const unsigned char letter : text) {
        if ((letter < 128 && std::isalnum(letter)) || std::string_view("-._~").find(letter) != std::string_view::npos)
            escaped += static_cast<char>(letter);
        else
            escaped += letter == ' ' ? "+" : fmt::format("%{:02X}", letter);
    }
    return escaped;
}

std::shared_ptr<VyrHttpRequest> VyrHttpRequest::RequestCommon(std::string method, std::string address,
                                                              const Fields& headers,
                                                              const std::optional<Fields>& parameters)
{
    if (!parameters)
        return Send(std::move(method), std::move(address), headers, {});
    std::string form;
    for (const auto& [name, value] : *parameters)
        form += (form.empty() ? "" : "&") + EscapeForForm(name) + "=" + EscapeForForm(value);
    Fields all = headers;
    all["Content-Type"] = "application/x-www-form-urlencoded";
    return Send(std::move(method), std::move(address), all, std::move(form));
}

std::shared_ptr<VyrHttpRequest> VyrHttpRequest::RequestCommon(std::string method, std::string address,
                                                              const Fields& headers, std::string body,
                                                              const std::string& mediaType)
{
    Fields all = headers;
    all["Content-Type"] = mediaType + "; charset=utf-8";
    return Send(std::move(method), std::move(address), all, std::move(body));
}

bool VyrHttpRequest::IsDone() const
{
    return m_call->IsDone();
}

std::string VyrHttpRequest::Result() const
{
    return IsDone() ? m_call->body : "";
}

std::shared_ptr<VyrHttpRequest> VyrHttpRequest::Send(std::string method, std::string address, const Fields& headers,
                                                     std::string body)
{
    const auto request = std::make_shared<VyrHttpRequest>();
    request->m_call = engine::Http::Send({.method = std::move(method),
                                          .url = std::move(address),
                                          .body = std::move(body),
                                          .headers = {headers.begin(), headers.end()},
                                          .timeout = 15});
    return request;
}
