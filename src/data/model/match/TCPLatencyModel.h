#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace TCPData {
class MulitplayUserInfo;
}

// Measures the connection to the game server. The class collects the round-trip times of the running round for a
// report; an instance passes each duel member's latency on to the display.
class TCPLatencyModel {
public:
    static constexpr int32_t MAX_LATENCY_COUNT = 3600;

    // All are 0 without samples. Times are in milliseconds.
    struct Statistics {
        float count = 0;
        float min = 0;
        float max = 0;
        float average = 0;
        float variance = 0;
        float standardDeviation = 0;
    };

    // Clears the samples and RoundCount, and stops recording.
    static void Initialize();

    // Counts a round and starts recording. Earlier samples stay.
    static void StartLatencyRecord();

    static void StopLatencyRecord() { m_startRecord = false; }

    // Clears the samples and stops recording.
    static void ClearLatency();

    // Drops the sample unless recording is on and the store has room.
    static void AddLatency(int32_t milliseconds);

    static Statistics ComputeStatistics();

    // Returns the statistics as one line of text, which is empty without samples.
    static std::string GetLatencyStatistics();

    static inline int32_t RoundCount = 0;

    TCPLatencyModel();
    ~TCPLatencyModel();

    void AddMultiplayUserInfo(std::string accountID);
    void ClearMultiplayUserInfo();

    // Does nothing for an account that was not added.
    void SetLatency(std::string_view accountID, int32_t latency, int64_t badLatencyDurationTime);

    void Release() { ClearMultiplayUserInfo(); }

private:
    static inline std::vector<int32_t> m_latency;
    static inline bool m_startRecord = false;

    std::vector<TCPData::MulitplayUserInfo> m_multiplayUserInfo;
};
