#include "data/model/match/TCPLatencyModel.h"

#include "core/text/Format.h"
#include "engine/base/Reset.h"
#include "net/realtime/MulitplayUserInfo.h"

#include <cmath>
#include <limits>

static const bool s_resetsLatencySamples = OnReset(TCPLatencyModel::Initialize);

void TCPLatencyModel::Initialize()
{
    RoundCount = 0;
    ClearLatency();
}

void TCPLatencyModel::StartLatencyRecord()
{
    ++RoundCount;
    m_startRecord = true;
}

void TCPLatencyModel::ClearLatency()
{
    m_latency.clear();
    m_startRecord = false;
}

void TCPLatencyModel::AddLatency(int32_t milliseconds)
{
    if (m_startRecord && std::ssize(m_latency) < MAX_LATENCY_COUNT)
        m_latency.push_back(milliseconds);
}

TCPLatencyModel::Statistics TCPLatencyModel::ComputeStatistics()
{
    if (m_latency.empty())
        return {};

    Statistics result{.count = static_cast<float>(m_latency.size()), .min = std::numeric_limits<float>::max()};
    float sum = 0;
    for (const float sample : m_latency) {
        result.min = std::min(result.min, sample);
        result.max = std::max(result.max, sample);
        sum += sample;
    }
    result.average = sum / result.count;

    float squares = 0;
    for (const float sample : m_latency)
        squares += (sample - result.average) * (sample - result.average);
    result.variance = squares / result.count;
    result.standardDeviation = std::sqrt(result.variance);
    return result;
}

std::string TCPLatencyModel::GetLatencyStatistics()
{
    if (m_latency.empty())
        return {};
    const Statistics result = ComputeStatistics();
    return core::FormatInvariant("count: {0},min: {1},max: {2},average: {3},variance: {4},deviation: {5}", result.count,
                                 result.min, result.max, result.average, result.variance, result.standardDeviation);
}

TCPLatencyModel::TCPLatencyModel() = default;
TCPLatencyModel::~TCPLatencyModel() = default;

void TCPLatencyModel::AddMultiplayUserInfo(std::string accountID)
{
    m_multiplayUserInfo.emplace_back(std::move(accountID));
}

void TCPLatencyModel::ClearMultiplayUserInfo()
{
    m_multiplayUserInfo.clear();
}

void TCPLatencyModel::SetLatency(std::string_view accountID, int32_t latency, int64_t badLatencyDurationTime)
{
    const auto member = std::ranges::find(m_multiplayUserInfo, accountID, &TCPData::MulitplayUserInfo::AccountID);
    if (member != m_multiplayUserInfo.end())
        member->SetLatecny(latency, badLatencyDurationTime);
}
