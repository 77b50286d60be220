#pragma once
#include <cstdint>
#include <deque>
#include <string>

// Measures how fast a download gets on, over its last ten seconds.
class TransferSpeed {
public:
    // `now` is in seconds of real time.
    void ResetTransferSpeed(double now);
    void CalculcateTransferSpeed(int64_t current, double now);

    // For example "1.5MB/s". Is empty during the first second.
    const std::string& Text() const { return m_text; }

private:
    struct ProgressEntry {
        int64_t size = 0; // bytes
        double time = 0;  // seconds
    };

    std::deque<ProgressEntry> m_history{ProgressEntry{}};
    std::string m_text;
};
