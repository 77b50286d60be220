/*
 * Keeps the list of performance records and turns it into text. Create appends a record to the
 * list, and the two dumps walk that list, each record joining the texts of its own jobs. The
 * look-ups ignore their arguments and share one record, which is made through Create on first use
 * and so takes a place in the list like the others.
 */
#include "unused/core/Performance.h"

#include "engine/base/Log.h"
#include "engine/base/Reset.h"

namespace Misc::Debug {
static std::shared_ptr<Performance> s_emptyPerformance;
static const bool s_resetsPerformances = OnReset([] {
    Performance::Performances.clear();
    Performance::UseEngineLog = false;
    s_emptyPerformance.reset();
});

std::string Performance::JobWithValue::ToStringWithoutName() const
{
    return std::to_string(m_value) + '\t';
}

std::string Performance::JobWithBoolean::ToStringWithoutName() const
{
    return m_value ? "True\t" : "False\t";
}

void Performance::JobWithTime::Start()
{
    m_startedAt = std::chrono::steady_clock::now();
}

void Performance::JobWithTime::End()
{
    const auto now = std::chrono::steady_clock::now();
    // A job without a start takes `now` for it, which gives 0. The division drops the fraction:
    // 1.9 ms count as 1.
    ElapasedMilliSeconds = (now - m_startedAt.value_or(now)) / std::chrono::milliseconds(1);
}

std::string Performance::JobWithTime::ToStringWithoutName() const
{
    return (ElapasedMilliSeconds ? std::to_string(*ElapasedMilliSeconds) : "Unfinished") + '\t';
}

std::shared_ptr<Performance> Performance::Create(std::string name, int32_t id)
{
    if (UseEngineLog)
        Log::Info("{} Performance created", name);
    // The size is read before the record is added, so it equals the record's index: the third
    // record gets 2.
    const PerformanceID uniqueID(static_cast<int32_t>(Performances.size()), id);
    // The constructor is private, so std::make_shared couldn't call it.
    return Performances.emplace_back(new Performance(std::move(name), uniqueID));
}

Performance& Performance::GetPerformace(std::string_view, const void*)
{
    return GetPerformance(0);
}

Performance& Performance::GetPerformance(int64_t)
{
    // This second owner keeps the record alive when OnApplicationQuit empties the list, so
    // references handed out earlier stay valid until the reset.
    if (!s_emptyPerformance)
        s_emptyPerformance = Create("Empty", 0);
    return *s_emptyPerformance;
}

std::string Performance::GetLogs()
{
    std::string lines;
    for (const auto& record : Performances)
        lines += record->ToString() + '\n';
    return lines;
}

std::string Performance::GetLogWithoutJobName()
{
    std::string lines;
    for (const auto& record : Performances)
        lines += record->ToStringWithoutName() + '\n';
    return lines;
}

void Performance::OnApplicationQuit()
{
    if (UseEngineLog)
        Log::Info("Clear Performances");
    Performances.clear();
}

std::string Performance::ToString() const
{
    std::string text = Name + '\t';
    for (const auto& job : m_jobList)
        text += job->ToString();
    return text;
}

std::string Performance::ToStringWithoutName() const
{
    // Only the names of the jobs are left out; the line still begins with the record's own name.
    std::string text = Name + '\t';
    for (const auto& job : m_jobList)
        text += job->ToStringWithoutName();
    return text;
}
} // namespace Misc::Debug
