#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"
#include "core/ids/net.h"
#include "engine/base/Fields.h"

#include <memory>
#include <string>
#include <vector>

// The server configuration, which the delivery network serves at every start: one JSON object with the common
// settings, one entry for each server, and the name of the entry to use in "target".
class ServerConfig {
public:
    using CheckVersionUp = ids::NetworkManagerWEB_CheckVersionUp;

    // What came of fetching the configuration.
    struct Fetched {
        CheckVersionUp result = CheckVersionUp::NotYet;

        // Is null when the file is missing or unreadable.
        std::shared_ptr<const Json> config;

        std::string Target() const;

        // Returns the entry of that server, or null.
        const Json* Entry(const std::string& name) const;
    };

    // The first three parts of the version of the application, which is what the servers know it by.
    static std::string AppVersion();

    // The address of the file for this version of the application.
    static std::string ServerConfigURL();

    // Downloads and decrypts the file, and applies its top level. A missing file ends in CheckVersion_NotFoundConfig,
    // and any other HTTP error or an unreadable file in CheckVersion_Error. Without a network, and after a time-out,
    // the player is offered a retry first.
    static void FetchServerConfig(Then<const Fetched&> then);

    static Fetched RecvDownloadSecuredConfig(std::string_view body);

    // Applies the top level, and tells whether the game may start.
    static CheckVersionUp RecvSecuredServerInfo(const Json& config);

    static CheckVersionUp CheckVersions(std::string_view minVersion, std::string_view newVersion);

    // Applies a server's entry: addresses and feature switches. The web requests that have waited now leave.
    static void ParseConfigServerInfo(const Json* entry);

    static void SetGlobalTCPServer(const Json& regions);
    static std::vector<std::string> MakeUseWalletCountry(const Json& countries);

    // Tells whether the member exists and has at least one child. Nothing calls this yet.
    static bool HasFieldCount(const Json& node, const char* key);
};
