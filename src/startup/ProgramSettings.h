#pragma once
#include "engine/base/Fields.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// A product that the desktop host's store sells.
struct StoreProduct {
    std::string number; // the priceIndex of its goods
    int32_t cents = 0;

    FIELDS(StoreProduct, number, cents)
};

// What the program must know before it has spoken to anybody. A settings file is a JSON object with these members.
struct ProgramSettings {
    // The settings of the running program. Application::Reset brings the defaults back.
    static ProgramSettings& Current();

    // Returns nothing when the file can't be read or holds no JSON object.
    static std::optional<ProgramSettings> Load(const std::string& file);

    bool Save(const std::string& file) const;

    // Scheme and host of the server configuration, without a "/" at the end.
    std::string configurationHost;

    // The key and the initialisation vector of the server configuration, 16 characters each.
    std::string configurationKey = "qa7391tz5820lxmw";
    std::string configurationIv = "hv2k8p06wd3m9rjc";

    // Scrambles a real-time connection until its login has agreed on a key.
    std::string realtimeKey = "lanthormizquebvo";

    // While this is empty, no request goes to an observer server.
    std::string observerServer;

    // The rest is for the desktop host, which stands in for the publisher's SDK. It derives the cipher of a web session
    // from this secret and the game token.
    std::string cipherSecret;
    std::string gameCode = "dev";
    std::string country = "US";
    std::string region = "GLOBAL";
    std::string city = "nyc";

    // The sign-in channel that a new player has linked from the start, or 0 for a guest.
    int32_t linkedChannel = 29;

    // The price of a product that is missing here shows without a currency.
    std::vector<StoreProduct> storeProducts;

    // The file in which the host keeps the player's identity. A bare file name means a file in the data folder.
    std::string hostFile;

    FIELDS(ProgramSettings, configurationHost, configurationKey, configurationIv, realtimeKey, observerServer,
           cipherSecret, gameCode, country, region, city, linkedChannel, storeProducts, hostFile)
};
