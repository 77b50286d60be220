#pragma once
#include "engine/base/Event.h"
#include "engine/base/Fields.h"

#include <deque>
#include <memory>
#include <string>
#include <vector>

namespace RegionSelector {
class RegionSelectVoriRid;

// Cities of a country that a region is nearest to.
struct CityCodes {
    std::string regionCode; // the country
    std::vector<std::string> cityCode;
    FIELDS(CityCodes, regionCode, cityCode)
};

// One region of the lobby server, as the server configuration describes it.
struct RegionEntry {
    std::string tcpServer;
    int32_t tcpPort = 0;
    std::string fullName, shortName; // tags
    int32_t serverID = 0;
    std::vector<int32_t> serverIDs;               // further servers of the region
    std::vector<std::string> preferredRegionCode; // countries
    std::vector<RegionSelector::CityCodes> CityCodes;
    FIELDS(RegionEntry, tcpServer, tcpPort, fullName, shortName, serverID, serverIDs, preferredRegionCode, CityCodes)
};

// A region with its latency: how long a message takes there and back.
class RegionServerInfo {
public:
    explicit RegionServerInfo(RegionEntry entry) : m_entry(std::move(entry)) {}

    int32_t RegionID() const { return m_entry.serverID; }

    const std::string& ServerIP() const { return m_entry.tcpServer; }

    int32_t ServerPort() const { return m_entry.tcpPort; }

    std::string ServerName() const;
    std::string ServerShortName() const;
    bool FindRegion(std::string_view countryCode) const;
    bool FindCityCode(std::string_view countryCode, std::string_view cityCode) const;

    void AddLatencyValue(double seconds);
    int32_t LatencyAverage() const; // of the last 20 samples in milliseconds; 0 before the first

    // Starts measuring through this probe.
    void Connect(std::shared_ptr<RegionSelectVoriRid> probe);
    void DisConnect();
    bool IsConnected() const;

    // Counts an echo and sends the next ping when it is due. Returns true when it has taken a sample.
    bool Update();

    // Nothing calls this yet.
    bool FindServerInfoByServerID(int32_t serverId) const;

    bool CheckSelect = false; // the region that the player uses
    Event<> sampled;          // another latency sample came in

private:
    RegionEntry m_entry;
    std::deque<double> m_latencyQ;
    std::shared_ptr<RegionSelectVoriRid> m_client;
    float m_laytencyCheckDelayTime = 0; // seconds until the next ping
};

using RegionList = std::vector<std::shared_ptr<RegionServerInfo>>;

// From the list in the server configuration. A region without an address is left out.
RegionList ReadRegions(const Json& list);
} // namespace RegionSelector
