#include "phone/HostState.h"

#include "core/io/SecureRandom.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/services/JavaHost.h"
#include "engine/system/Application.h"
#include "servers/TestRules.h"

namespace phone {
static void SendToHandler(const std::string& subject, int32_t handler, nlohmann::json answer)
{
    if (handler == 0)
        return;
    answer["handlerNum"] = handler;
    JavaHost::Answer(subject, answer.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace));
}

HostState::HostState(DesktopHostOptions given) : options(std::move(given)), m_path(options.file)
{
    if (!m_path.empty() && m_path.find('/') == std::string::npos)
        m_path = Application::DataFolder() + "/" + m_path;
    saved = {
        {"playerId", ""},
        {"deviceKey", SecureRandom::Hex(16)},
        {"channels", Json::object()},
        {"pushRegistered", false},
        {"pushAllowed", Json::object()},
        {"termsAgreed", false},
        {"purchases", Json::object()},
        {"notifications", Json::object()},
        {"lastNotification", 0u},
    };

    // A damaged file isn't replaced by a fresh one: it may hold the only copy of the player's id.
    std::string text;
    const bool isFresh = m_path.empty() || Files::Read(m_path, text) == FileError::Missing;
    const Json stored = isFresh ? Json::object() : Json::parse(text, nullptr, false);
    if (!stored.is_object())
        throw std::runtime_error("the player's identity in " + m_path + " can't be read");

    // What the file lacks, or holds in another kind, keeps the value of a fresh install.
    for (auto& [key, value] : saved.items())
        if (stored.contains(key) && stored[key].type() == value.type())
            value = stored[key];
    Save();
}

void HostState::Save() const
{
    if (!m_path.empty() &&
        Files::Write(m_path, saved.dump(2, ' ', false, Json::error_handler_t::replace)) != FileError::None)
        Log::Warning("The desktop host could not save its file.");
}

HostState::Json HostState::Outcome(int32_t code, Json keys)
{
    keys["result"] = {{"domain", "VELQUORS_DOMAIN"},
                      {"code", code},
                      {"detailCode", code},
                      {"message", code == 0 ? "Success." : "Failure."}};
    return keys;
}

HostState::Kit HostState::Open(const std::string& className, std::string word)
{
    const std::string type = "com.velquor.engine." + className;
    JavaHost::Field(type, "VERSION", std::string("4.8.1.1"));
    return {*this, type, std::move(word)};
}

void HostState::Raise(const std::string& operation, Json keys)
{
    SendToHandler(operation, m_listeners[operation], std::move(keys));
}

void HostState::Answer(const Request& request, const std::function<Json(const Request&)>& body)
{
    using Action = servers::Misbehaviour::Action;
    const servers::Misbehaviour rule =
        options.rules ? options.rules->Take("host " + request.subject) : servers::Misbehaviour{};
    if (rule.action == Action::Never)
        return;

    // A view reports its failure by a state, whose key differs from kit to kit.
    const Json failedView = {{"state", 2}, {"webViewState", 2}, {"uiviewState", 2}, {"resultCode", rule.code}};
    Json answers = rule.action == Action::Code ? Outcome(rule.code, failedView) : body(request);
    Save();
    if (!answers.is_array())
        answers = Json::array({answers});
    if (rule.action == Action::Body)
        answers.back().update(Json::parse(rule.body), true);
    if (rule.action == Action::Twice)
        answers.push_back(Json(answers.back()));

    const auto send = [subject = request.subject, handler = request.Handler(), answers] {
        for (const Json& answer : answers)
            SendToHandler(subject, handler, answer);
    };
    if (rule.action == Action::Hold)
        options.rules->Hold(send);
    else
        send();
}

void HostState::Kit::Returns(const std::string& operation, std::string kinds,
                             std::function<java::Value(const Request&)> body) const
{
    const std::string subject = operation == "show" ? word + " show" : operation;
    JavaHost::Method(type, "vqg_" + word + "_" + operation, std::move(kinds),
                     [state = host.weak_from_this(), subject,
                      body = std::move(body)](java::Object*, const java::Arguments& arguments) {
                         return state.expired() ? java::Value() : body({subject, arguments});
                     });
}

void HostState::Kit::Constant(const std::string& operation, std::string kinds, java::Value value) const
{
    Returns(operation, std::move(kinds), [value](const Request&) { return value; });
}

void HostState::Kit::Does(const std::string& operation, std::string kinds,
                          std::function<void(const Request&)> body) const
{
    Returns(operation, std::move(kinds), [state = &host, body](const Request& request) {
        body(request);
        state->Save();
        return java::Value();
    });
}

void HostState::Kit::Answers(const std::string& operation, std::string kinds, std::function<Json(const Request&)> body,
                             java::Value result) const
{
    Returns(operation, std::move(kinds), [state = &host, body, result](const Request& request) {
        state->Answer(request, body);
        return result;
    });
}

void HostState::Kit::AlwaysAnswers(const std::string& operation, std::string kinds, Json answer,
                                   java::Value result) const
{
    Answers(operation, std::move(kinds), [answer](const Request&) { return answer; }, std::move(result));
}

void HostState::Kit::Listens(const std::string& operation, java::Value result) const
{
    Returns(operation, "i", [state = &host, result](const Request& request) {
        state->m_listeners[request.subject] = request.Handler();
        return result;
    });
}

void HostState::Kit::Stores(const std::string& getter, const std::string& setter, java::Value first) const
{
    const char* kind = std::holds_alternative<bool>(first) ? "b" : std::holds_alternative<int32_t>(first) ? "i" : "s";
    const auto value = std::make_shared<java::Value>(std::move(first));
    Returns(getter, "", [value](const Request&) { return *value; });
    Returns(setter, kind, [value](const Request& request) {
        *value = request.arguments[0];
        return java::Value();
    });
}
} // namespace phone
