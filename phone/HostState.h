#pragma once
#include "engine/services/Java.h"
#include "phone/DesktopHost.h"

#include <nlohmann/json.hpp>

namespace phone {
// What the kits of the desktop host share: the saved file, the standing listeners, and the way to answer.
class HostState : public std::enable_shared_from_this<HostState> {
public:
    using Json = nlohmann::json;

    // One call of the client.
    struct Request {
        std::string subject;
        const java::Arguments& arguments;

        std::string Text(size_t index) const { return java::As<std::string>(arguments.at(index)); }

        int32_t Int(size_t index) const { return java::As<int32_t>(arguments.at(index)); }

        int32_t Handler() const { return Int(arguments.size() - 1); }
    };

    // A Java class and the word in its methods' names. `kinds` is a signature as JavaHost takes it.
    struct Kit {
        HostState& host;
        std::string type;
        std::string word;

        // Defines a method that only returns a value.
        void Returns(const std::string& operation, std::string kinds,
                     std::function<java::Value(const Request&)> body) const;
        void Constant(const std::string& operation, std::string kinds, java::Value value = {}) const;

        // Defines a method that only has an effect. The file is saved afterwards.
        void Does(const std::string& operation, std::string kinds, std::function<void(const Request&)> body) const;

        // Defines a method that answers its last argument with what `body` gives; an array is several answers.
        // A rule that makes it fail or stay silent keeps `body` from running.
        void Answers(const std::string& operation, std::string kinds, std::function<Json(const Request&)> body,
                     java::Value result = {}) const;
        void AlwaysAnswers(const std::string& operation, std::string kinds, Json answer, java::Value result = {}) const;

        // Defines a method that names the handler of later events.
        void Listens(const std::string& operation, java::Value result = {}) const;

        // Defines the two methods of a value that is kept in memory.
        void Stores(const std::string& getter, const std::string& setter, java::Value first) const;
    };

    explicit HostState(DesktopHostOptions options);

    Kit Open(const std::string& className, std::string word);

    // Sends an event to the handler that `operation` named last.
    void Raise(const std::string& operation, Json keys);

    // An answer with a result and further keys.
    static Json Outcome(int32_t code, Json keys = Json::object());

    static Json Success(Json keys = Json::object()) { return Outcome(0, std::move(keys)); }

    static Json NotSupported(Json keys = Json::object()) { return Outcome(196611, std::move(keys)); }

    void Save() const;

    const DesktopHostOptions options;

    // The content of the file.
    Json saved;

    // Is new at each sign-in, and never saved.
    std::string gameToken;

    DesktopHost::PaymentPage paymentPage;

private:
    void Answer(const Request& request, const std::function<Json(const Request&)>& body);

    std::string m_path;
    std::map<std::string, int32_t> m_listeners;
};

void DefineAccountKits(HostState& host);
void DefineServiceKits(HostState& host);
void DefineStoreKit(HostState& host);
} // namespace phone
