#include "servers/TestRules.h"

#include <algorithm>
#include <ostream>
#include <stdexcept>
#include <utility>

#include <fnmatch.h>

namespace servers {
static bool SubjectFits(const std::string& pattern, const std::string& subject)
{
    return fnmatch(pattern.c_str(), subject.c_str(), 0) == 0;
}

std::ostream& operator<<(std::ostream& out, const SeenRequest& request)
{
    return out << request.subject << " (" << request.body.size() << " bytes)";
}

TestRule& TestRule::Code(int32_t code)
{
    m_rules.Add(m_subject, {.action = Misbehaviour::Action::Code, .code = code});
    return *this;
}

TestRule& TestRule::Body(std::string content)
{
    m_rules.Add(m_subject, {.action = Misbehaviour::Action::Body, .body = std::move(content)});
    return *this;
}

TestRule& TestRule::Hold(int32_t count)
{
    for (int32_t i = 0; i < count; ++i)
        m_rules.Add(m_subject, {.action = Misbehaviour::Action::Hold});
    return *this;
}

TestRule& TestRule::Twice()
{
    m_rules.Add(m_subject, {.action = Misbehaviour::Action::Twice});
    return *this;
}

TestRule& TestRule::Never()
{
    m_rules.Add(m_subject, {.action = Misbehaviour::Action::Never});
    return *this;
}

TestRule& TestRule::Cut()
{
    m_rules.Add(m_subject, {.action = Misbehaviour::Action::Cut});
    return *this;
}

TestRule& TestRule::LoseReply()
{
    m_rules.Add(m_subject, {.action = Misbehaviour::Action::LoseReply});
    return *this;
}

TestRule& TestRule::Send(const std::string& message)
{
    m_rules.Send(m_subject, message);
    return *this;
}

void TestRules::Add(const std::string& subject, Misbehaviour misbehaviour)
{
    const std::lock_guard lock(m_mutex);
    m_rules.emplace_back(subject, std::move(misbehaviour));
}

void TestRules::Send(const std::string& subject, const std::string& message)
{
    const size_t space = subject.find(' ');
    std::unique_lock lock(m_mutex);
    const auto found = m_senders.find(subject.substr(0, space));
    if (space == subject.npos || found == m_senders.end() || !found->second)
        throw std::invalid_argument("nobody can send \"" + subject + "\"");
    const Sender sender = found->second;
    lock.unlock();
    sender(subject.substr(space + 1), message);
}

void TestRules::SetSender(const std::string& party, Sender sender)
{
    const std::lock_guard lock(m_mutex);
    m_senders[party] = std::move(sender);
}

std::vector<SeenRequest> TestRules::Seen(std::string_view pattern) const
{
    const std::string wanted(pattern);
    const std::lock_guard lock(m_mutex);
    std::vector<SeenRequest> seen;
    for (const SeenRequest& request : m_seen)
        if (SubjectFits(wanted, request.subject))
            seen.push_back(request);
    return seen;
}

void TestRules::ForgetSeen()
{
    const std::lock_guard lock(m_mutex);
    m_seen = std::vector<SeenRequest>();
}

void TestRules::StopRecording()
{
    const std::lock_guard lock(m_mutex);
    m_isRecording = false;
}

void TestRules::Spare(const std::string& accountId)
{
    const std::lock_guard lock(m_mutex);
    m_spared.insert(accountId);
}

bool TestRules::IsSpared(const std::string& accountId) const
{
    const std::lock_guard lock(m_mutex);
    return m_spared.contains(accountId);
}

Misbehaviour TestRules::TakeLocked(std::string subject, std::string body)
{
    Misbehaviour taken;
    const auto rule = std::ranges::find_if(m_rules, [&](const auto& each) { return SubjectFits(each.first, subject); });
    if (rule != m_rules.end()) {
        taken = std::move(rule->second);
        m_rules.erase(rule);
    }
    if (m_isRecording)
        m_seen.push_back({std::move(subject), std::move(body)});
    return taken;
}

Misbehaviour TestRules::Take(std::string subject, std::string body)
{
    const std::lock_guard lock(m_mutex);
    return TakeLocked(std::move(subject), std::move(body));
}

Misbehaviour TestRules::TakeAndWait(std::string subject, std::string body)
{
    using Action = Misbehaviour::Action;
    std::unique_lock lock(m_mutex);
    Misbehaviour taken = TakeLocked(std::move(subject), std::move(body));
    if (taken.action != Action::Hold && taken.action != Action::Never)
        return taken;
    const int64_t releases = m_releaseCount;
    m_changed.wait(lock, [&] { return m_hasEnded || (taken.action == Action::Hold && m_releaseCount != releases); });
    return {.action = m_hasEnded ? Action::Never : Action::None};
}

void TestRules::Hold(std::function<void()> answer)
{
    const std::lock_guard lock(m_mutex);
    if (!m_hasEnded)
        m_held.push_back(std::move(answer));
}

void TestRules::Release()
{
    std::unique_lock lock(m_mutex);
    const auto held = std::exchange(m_held, {});
    ++m_releaseCount;
    lock.unlock();
    m_changed.notify_all();
    for (const auto& answer : held)
        answer();
}

void TestRules::End()
{
    std::unique_lock lock(m_mutex);
    const auto dropped = std::exchange(m_held, {});
    m_hasEnded = true;
    lock.unlock();
    m_changed.notify_all();
}
} // namespace servers
