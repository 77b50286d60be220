#include "servers/delivery/DeliveryNetwork.h"

#include "builder/content/Pages.h"
#include "core/io/SecureKey.h"
#include "engine/base/Files.h"
#include "servers/TestRules.h"

#include <ctime>

namespace servers {
namespace {
const std::string ConfigurationPrefix = "zandolin/config/config_";

// Every revision of a file is one second younger than the one before.
std::string ModificationDate(int32_t revision)
{
    constexpr std::time_t FirstRevision = 1'700'000'000;
    const std::time_t time = FirstRevision + revision;
    std::tm parts{};
    char text[40];
    return {text, std::strftime(text, sizeof text, "%a, %d %b %Y %T GMT", gmtime_r(&time, &parts))};
}
} // namespace

DeliveryNetwork::DeliveryNetwork(TestRules& rules, const builder::FileMap& files, int32_t port)
    : m_rules(rules), m_files(files), m_server(port, [this](const auto& request) { return Answer(request); })
{}

void DeliveryNetwork::Put(const std::string& path, std::string bytes)
{
    const std::lock_guard lock(m_mutex);
    Upload& upload = m_uploads[path];
    upload.bytes = std::move(bytes);
    ++upload.revision;
}

void DeliveryNetwork::PutFile(const std::string& path, std::string file)
{
    const std::lock_guard lock(m_mutex);
    m_uploads[path] = {.file = std::move(file), .revision = 1};
}

void DeliveryNetwork::Remove(std::string_view folder)
{
    const std::lock_guard lock(m_mutex);
    std::erase_if(m_uploads, [&](const auto& upload) { return upload.first.starts_with(folder); });
}

void DeliveryNetwork::PutConfiguration(std::string_view json, std::string_view key, std::string_view iv)
{
    Put(ConfigurationPrefix, SecureKey::Encrypt(json, SecureKey::GetKeyHexString(key), SecureKey::GetKeyHexString(iv)));
}

HttpServer::Reply DeliveryNetwork::Answer(const HttpServer::Request& request)
{
    using Action = Misbehaviour::Action;
    if (request.method != "GET")
        return {.status = 405};

    // A GET has no body, so its condition is recorded in that place.
    Misbehaviour rule = m_rules.TakeAndWait("delivery " + request.path, request.Header("If-Modified-Since"));
    if (rule.action == Action::Code)
        return {.status = rule.code};
    if (rule.action == Action::Body)
        return {.body = std::move(rule.body)};
    HttpServer::Reply reply = AnswerWithFile(request);
    reply.cut = rule.action == Action::Cut || rule.action == Action::Never;
    return reply;
}

HttpServer::Reply DeliveryNetwork::AnswerWithFile(const HttpServer::Request& request)
{
    std::string path = request.path.starts_with(ConfigurationPrefix) ? ConfigurationPrefix : request.path;
    if (std::string translation = builder::TranslatedPage(path, request.language); m_files.contains(translation))
        path = std::move(translation);
    Upload file;
    {
        const std::lock_guard lock(m_mutex);
        if (const auto upload = m_uploads.find(path); upload != m_uploads.end())
            file = upload->second;
    }
    if (file.revision == 0) {
        const auto built = m_files.find(path);
        if (built == m_files.end())
            return {.status = 404};
        file.bytes = built->second;
    }
    if (!file.file.empty() && engine::Files::Read(file.file, file.bytes) != engine::FileError::None)
        return {.status = 404};
    if (path.ends_with(".html") || path.ends_with(".css"))
        return {.body = std::move(file.bytes), .contentType = path.ends_with(".css") ? "text/css" : "text/html"};
    if (!path.ends_with(".png") && !path.ends_with(".jpg"))
        return {.body = std::move(file.bytes)};
    const std::string date = ModificationDate(file.revision);
    if (request.Header("If-Modified-Since") == date)
        return {.status = 304};
    return {.body = std::move(file.bytes), .headers = {{"Last-Modified", date}}};
}
} // namespace servers
