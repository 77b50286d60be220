#pragma once
#include "core/time/DateTime.h"

#include <deque>
#include <optional>
#include <string>
#include <vector>

namespace TAV::C2S::Protocol {
class Response_SN_Notice_List;
}

// A notice of the operator, and when it is to be shown.
struct ServerNoticeInfo {
    int64_t seq = 0;

    // The seconds between two displays. With 0 the notice shows once per update of the list, below 0 at every check.
    float interval = 0;

    int32_t priority = 0; // higher ones come first, but nothing sets it yet
    std::string message;
    DateTime startTime;
    DateTime endTime;

    // The number of the last update that listed the notice.
    int32_t version = 0;

    // The time of the next display.
    DateTime showTime;
};

// Keeps the operator's notices, and queues each for display when it is due. The UIManager owns the one instance.
class ServerNotice {
public:
    // A notice is shown for at least this long, and the UIManager looks for the next one this often.
    static constexpr float DisplaySeconds = 5;

    // Takes the server's whole list. Notices that it lacks, and those that have ended, also leave the queue.
    void UpdateServerNotice(const TAV::C2S::Protocol::Response_SN_Notice_List& notices);

    // Brings a notice that still waits for its display up to date with the latest list. Returns false when it needn't
    // wait any more, because the list lacks it or will queue it anew.
    bool Refresh(ServerNoticeInfo& waiting) const;

    // Queues every notice that is due.
    void CheckServerNotice();

    // Takes the first notice off the queue.
    std::optional<ServerNoticeInfo> GetServerNoticeData();

    // Whether the latest list has this notice, with the same text.
    bool IsUpToDate(const ServerNoticeInfo& notice) const;

    size_t ServerNoticeQueueCount() const { return m_queuedServerNotice.size(); }

    // Nothing calls these yet.
    bool ExistServerNotice(int64_t seq) const;

    size_t ServerNoticeCount() const { return m_serverNoticeList.size(); }

private:
    // Returns false when the notice will never be due again.
    bool QueueIfDue(ServerNoticeInfo& notice, DateTime now);

    std::vector<ServerNoticeInfo> m_serverNoticeList;
    std::deque<ServerNoticeInfo> m_queuedServerNotice;
    int32_t m_serverNoticeVersion = 0;
};
