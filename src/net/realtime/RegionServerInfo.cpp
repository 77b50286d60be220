#include "net/realtime/RegionServerInfo.h"

#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"
#include "engine/system/Clock.h"
#include "net/realtime/RegionSelectVoriRid.h"

#include <numeric>

namespace RegionSelector {
static constexpr size_t KeptSamples = 20;
static constexpr float PingInterval = 0.5f; // seconds

static bool HasCode(const std::vector<std::string>& codes, std::string_view code)
{
    return std::ranges::any_of(codes,
                               [&](const std::string& each) { return StringExts::EqualsIgnoreCase(each, code); });
}

std::string RegionServerInfo::ServerName() const
{
    return FormatTag(m_entry.fullName);
}

std::string RegionServerInfo::ServerShortName() const
{
    return StringFormatter::ByTag(m_entry.shortName);
}

bool RegionServerInfo::FindRegion(std::string_view countryCode) const
{
    return HasCode(m_entry.preferredRegionCode, countryCode);
}

bool RegionServerInfo::FindCityCode(std::string_view countryCode, std::string_view cityCode) const
{
    return std::ranges::any_of(m_entry.CityCodes, [&](const CityCodes& each) {
        return StringExts::EqualsIgnoreCase(each.regionCode, countryCode) && HasCode(each.cityCode, cityCode);
    });
}

void RegionServerInfo::AddLatencyValue(double seconds)
{
    if (m_latencyQ.size() == KeptSamples)
        m_latencyQ.pop_front();
    m_latencyQ.push_back(seconds);
    sampled.Raise();
}

int32_t RegionServerInfo::LatencyAverage() const
{
    if (m_latencyQ.empty())
        return 0;
    const double total = std::accumulate(m_latencyQ.begin(), m_latencyQ.end(), 0.0);
    return static_cast<int32_t>(total / m_latencyQ.size() * 1000);
}

void RegionServerInfo::Connect(std::shared_ptr<RegionSelectVoriRid> probe)
{
    m_client = std::move(probe);
    if (!IsConnected())
        m_laytencyCheckDelayTime = 0;
    m_client->Connect();
}

void RegionServerInfo::DisConnect()
{
    if (m_client)
        m_client->Disconnect();
}

bool RegionServerInfo::IsConnected() const
{
    return m_client && m_client->Connected();
}

bool RegionServerInfo::Update()
{
    if (!IsConnected())
        return false;
    const std::optional<double> sample = m_client->TakeSample();
    if (sample)
        AddLatencyValue(*sample);
    if (m_client->IsSendPing())
        return sample.has_value();
    if (m_laytencyCheckDelayTime > 0) {
        m_laytencyCheckDelayTime -= Clock::UnscaledDelta();
    } else {
        m_laytencyCheckDelayTime = PingInterval;
        m_client->SendPing();
    }
    return sample.has_value();
}

RegionList ReadRegions(const Json& list)
{
    std::vector<RegionEntry> entries;
    ReadJson(entries, list);
    RegionList regions;
    for (RegionEntry& entry : entries)
        if (!entry.tcpServer.empty())
            regions.push_back(std::make_shared<RegionServerInfo>(std::move(entry)));
    return regions;
}

// --- Nothing calls these yet ---

bool RegionServerInfo::FindServerInfoByServerID(int32_t serverId) const
{
    return std::ranges::find(m_entry.serverIDs, serverId) != m_entry.serverIDs.end();
}
} // namespace RegionSelector
