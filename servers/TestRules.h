#pragma once
// How tests make the servers and the phone misbehave, and learn what these were asked. The rules by which the servers
// answer stand elsewhere: the web API's in web/rules/, and those of a match in game/.
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace servers {
// What a server, or the phone, does with one request instead of simply answering it.
struct Misbehaviour {
    enum class Action { None, Code, Body, Hold, Twice, Never, Cut, LoseReply };

    Action action = Action::None;
    int32_t code = 0;
    std::string body;
};

// A request that a party has received.
struct SeenRequest {
    // The party and the path, message or method, such as "web player/profile".
    std::string subject;

    // The body, decoded as far as the party decodes it.
    std::string body;
};

// Prints the subject and the size of the body only: a body may hold ciphers, tokens and receipts.
std::ostream& operator<<(std::ostream& out, const SeenRequest& request);

class TestRules;

// Says what happens to the next answer for one subject. Each call adds a rule, and calls can be chained.
class TestRule {
public:
    TestRule(TestRules& rules, std::string subject) : m_rules(rules), m_subject(std::move(subject)) {}

    // Answers with this HTTP status or result code.
    TestRule& Code(int32_t code);

    // Answers with this content: bytes, JSON members or a serialised message, as the party speaks.
    TestRule& Body(std::string content);

    // Keeps the next `count` answers back until TestRules::Release.
    TestRule& Hold(int32_t count = 1);

    // Changes nothing over HTTP.
    TestRule& Twice();

    TestRule& Never();

    // Closes the connection, over HTTP after half of the body. The web API doesn't carry out the request.
    TestRule& Cut();

    // The web API carries out the request, and closes the connection in place of its reply.
    TestRule& LoseReply();

    // Makes the party send this now, unasked.
    TestRule& Send(const std::string& message = {});

private:
    TestRules& m_rules;
    std::string m_subject;
};

// The rules of a test, and the record of the requests. A party is whoever answers requests: each server, and the
// desktop host, which plays the phone. A subject is the party ("delivery", "web", "lobby", "game", "host"), a space,
// and a path without its first "/", a message or a method. In a rule and in Seen, "*" stands for any text. Any thread
// may use the rules.
class TestRules {
public:
    // Receives the subject without the party, and the message.
    using Sender = std::function<void(const std::string& name, const std::string& message)>;

    TestRule On(std::string subject) { return {*this, std::move(subject)}; }

    // Sends all answers that are held. Those over HTTP may overtake one another.
    void Release();

    std::vector<SeenRequest> Seen(std::string_view pattern = "*") const;

    // Frees the record of requests, which otherwise grows for as long as the servers run.
    void ForgetSeen();

    // From now on Seen finds nothing new. People play for hours, and each of their inputs is a request.
    void StopRecording();

    // From now on no rule applies to what this account sends to the lobby and the game server, and Seen leaves it out.
    // A test spares the opponent of the client that is meant.
    void Spare(const std::string& accountId);

    // --- For the parties ---

    // Records a request, and uses up the oldest rule that fits it.
    Misbehaviour Take(std::string subject, std::string body = {});

    bool IsSpared(const std::string& accountId) const;

    // Keeps `answer` until Release, which calls it on its own thread.
    void Hold(std::function<void()> answer);

    // Like Take, for a party that has a thread for each request: it waits through Hold and Never. The action is None
    // after a release, and Never when the rules have ended.
    Misbehaviour TakeAndWait(std::string subject, std::string body = {});

    // Names who carries out TestRule::Send for a party. It is called on the test's thread.
    void SetSender(const std::string& party, Sender sender);

    // Drops what is held and wakes all who wait, so that the parties can stop.
    void End();

private:
    friend class TestRule;

    void Add(const std::string& subject, Misbehaviour misbehaviour);
    void Send(const std::string& subject, const std::string& message);
    Misbehaviour TakeLocked(std::string subject, std::string body);

    mutable std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::pair<std::string, Misbehaviour>> m_rules;
    std::vector<SeenRequest> m_seen;
    std::vector<std::function<void()>> m_held;
    std::map<std::string, Sender> m_senders;
    std::set<std::string> m_spared;
    int64_t m_releaseCount = 0;
    bool m_hasEnded = false;
    bool m_isRecording = true;
};
} // namespace servers
