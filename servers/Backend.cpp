#include "servers/Backend.h"

#include "core/io/SecureRandom.h"
#include "servers/delivery/DeliveryNetwork.h"
#include "servers/game/GameServer.h"
#include "servers/lobby/ComputerPlayers.h"
#include "servers/lobby/LobbyServer.h"
#include "servers/lobby/Matchmaker.h"
#include "servers/web/WebApi.h"

#include <chrono>
#include <ctime>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace servers {
static void FillInAddress(std::string& text, std::string_view placeholder, const std::string& address)
{
    for (size_t at = text.find(placeholder); at != text.npos; at = text.find(placeholder, at + address.size()))
        text.replace(at, placeholder.size(), address);
}

template <class Clock>
static int64_t MillisecondsOf()
{
    return std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now().time_since_epoch()).count();
}

// Goes on while the computer sleeps, which the steady clock doesn't.
static int64_t MillisecondsSinceBoot()
{
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return int64_t{time.tv_sec} * 1000 + time.tv_nsec / 1'000'000;
}

Backend::Backend(BackendOptions backendOptions)
    : options(std::move(backendOptions)), cipherSecret(SecureRandom::Hex(16)),
      m_bootTime(MillisecondsOf<std::chrono::system_clock>() - MillisecondsSinceBoot())
{
    if (!options.built)
        m_content = builder::BuildContent(options.content);
    m_delivery = std::make_unique<DeliveryNetwork>(rules, Content().delivery, options.deliveryPort);
    m_web = std::make_unique<WebApi>(*this);
    m_webAddress = m_web->Address();
    m_lobby =
        std::make_unique<LobbyServer>(rules, options.lobbyPort, std::bind_front(&WebApi::IsCertKeyOf, m_web.get()));
    m_lobbyPort = m_lobby->Port();
    ServeConfiguration(Configuration());

    m_game = std::make_unique<GameServer>(*this, m_lobby->Thread());
    if (options.makeComputerPlayers)
        m_computerPlayers = options.makeComputerPlayers(*this);
    m_matchmaker = std::make_unique<Matchmaker>(*this, *m_lobby, *m_game, m_computerPlayers.get());
}

Backend::~Backend()
{
    rules.End();
    m_lobby->Thread().Stop();
}

ProgramSettings Backend::SettingsFor(std::string_view client) const
{
    const std::string folder = options.hostFolder.empty() ? "" : options.hostFolder + "/";
    std::vector<StoreProduct> products;
    for (const auto& [number, cents] : Content().storePrices)
        products.push_back({number, cents});
    return {
        .configurationHost = m_delivery->Address(),
        .cipherSecret = cipherSecret,
        .country = options.country,
        .storeProducts = std::move(products),
        .hostFile = fmt::format("{}host-{}.json", folder, client),
    };
}

int64_t Backend::Now() const
{
    return (options.clock ? options.clock() : m_bootTime + MillisecondsSinceBoot()) + m_advanced;
}

int64_t Backend::SteadyNow() const
{
    return (options.clock ? 0 : MillisecondsOf<std::chrono::steady_clock>()) + m_advanced;
}

void Backend::AwaitServerThread()
{
    m_lobby->Thread().AwaitTurn();
}

void Backend::Advance(double seconds)
{
    m_advanced += static_cast<int64_t>(seconds * 1000);
}

std::string Backend::Addresses() const
{
    return fmt::format("delivery {}   web {}   lobby :{}   game :{}", m_delivery->Address(), m_webAddress, m_lobbyPort,
                       m_game->Port());
}

std::string Backend::Configuration() const
{
    std::string text = Content().serverConfiguration;
    FillInAddress(text, "{delivery}", m_delivery->Address());
    FillInAddress(text, "{web}", m_webAddress);
    auto configuration = nlohmann::ordered_json::parse(text, nullptr, true, /*ignore_comments=*/true);
    for (auto& region : configuration[configuration.at("target").get<std::string>()]["tcpServer_multi"])
        region["tcpPort"] = m_lobbyPort;
    return configuration.dump();
}

void Backend::ServeConfiguration(std::string_view json)
{
    const ProgramSettings settings;
    m_delivery->PutConfiguration(json, settings.configurationKey, settings.configurationIv);
}
} // namespace servers
