#include "lobby/notices/ServerNotice.h"

#include "core/time/DateTimeExts.h"
#include "net/realtime/handlers/PacketHandlerBase.h"

#include <unicode/unistr.h>

// Replaces the bytes that are no UTF-8.
static std::string WithValidUtf8(const std::string& bytes)
{
    std::string text;
    return icu::UnicodeString::fromUTF8(bytes).toUTF8String(text);
}

void ServerNotice::UpdateServerNotice(const c2s::Response::SN_Notice_List& notices)
{
    const size_t knownCount = m_serverNoticeList.size();
    ++m_serverNoticeVersion;
    for (const c2s::Notice_Info& received : notices.notice_list()) {
        const auto known = std::span(m_serverNoticeList).first(knownCount);
        const auto found = std::ranges::find(known, received.seq(), &ServerNoticeInfo::seq);
        ServerNoticeInfo& notice = found != known.end() ? *found : m_serverNoticeList.emplace_back();
        notice.seq = received.seq();
        notice.interval = float(received.interval_sec());
        notice.message = WithValidUtf8(received.msg());
        notice.startTime = DateTimeExts::ToDateTime(received.datetime_start());
        notice.endTime = DateTimeExts::ToDateTime(received.datetime_end());
        notice.version = m_serverNoticeVersion;
    }

    const DateTime now = DateTimeExts::ServerTimeNow();
    const auto isOver = [&](const ServerNoticeInfo& notice) {
        return notice.version != m_serverNoticeVersion || notice.endTime < now;
    };
    std::erase_if(m_serverNoticeList, isOver);
    for (auto queued = m_queuedServerNotice.begin(); queued != m_queuedServerNotice.end();)
        queued = Refresh(*queued) ? queued + 1 : m_queuedServerNotice.erase(queued);
    std::ranges::stable_sort(m_serverNoticeList, {},
                             [](const ServerNoticeInfo& notice) { return std::pair(-notice.priority, notice.seq); });
}

// A notice that shows only once has left the list with its first display. It counts as new when it is listed again.
bool ServerNotice::Refresh(ServerNoticeInfo& waiting) const
{
    const auto listed = std::ranges::find(m_serverNoticeList, waiting.seq, &ServerNoticeInfo::seq);
    if (listed == m_serverNoticeList.end() || listed->showTime <= DateTimeExts::ServerTimeNow())
        return false;
    waiting = *listed;
    return true;
}

void ServerNotice::CheckServerNotice()
{
    const DateTime now = DateTimeExts::ServerTimeNow();
    for (auto notice = m_serverNoticeList.begin(); notice != m_serverNoticeList.end();)
        notice = QueueIfDue(*notice, now) ? notice + 1 : m_serverNoticeList.erase(notice);
}

bool ServerNotice::QueueIfDue(ServerNoticeInfo& notice, DateTime now)
{
    if (notice.startTime > now)
        return true;
    if (notice.endTime < now)
        return false;
    notice.showTime = std::max(notice.showTime, notice.startTime);
    if (notice.showTime > now)
        return true;
    m_queuedServerNotice.push_back(notice);
    if (notice.interval > 0)
        notice.showTime = now + TimeSpan::OfSeconds(notice.interval); // what was missed isn't made up for
    return notice.interval != 0;
}

std::optional<ServerNoticeInfo> ServerNotice::GetServerNoticeData()
{
    if (m_queuedServerNotice.empty())
        return std::nullopt;
    ServerNoticeInfo first = std::move(m_queuedServerNotice.front());
    m_queuedServerNotice.pop_front();
    return first;
}

bool ServerNotice::IsUpToDate(const ServerNoticeInfo& notice) const
{
    return std::ranges::any_of(m_serverNoticeList, [&](const ServerNoticeInfo& listed) {
        return listed.seq == notice.seq && listed.message == notice.message;
    });
}

// --- Nothing calls these yet ---

bool ServerNotice::ExistServerNotice(int64_t seq) const
{
    return std::ranges::count(m_serverNoticeList, seq, &ServerNoticeInfo::seq) > 0;
}
