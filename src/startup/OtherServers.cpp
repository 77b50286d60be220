#include "startup/OtherServers.h"

#include "engine/base/Files.h"

#include <stdexcept>

ProgramSettings LoadOtherServers(const std::string& file)
{
    const auto fail = [&](std::string_view reason) {
        throw std::runtime_error(fmt::format("The settings file {} {}", file, reason));
    };
    if (!Files::Exists(file))
        fail("is missing");
    const std::optional<ProgramSettings> settings = ProgramSettings::Load(file);
    if (!settings)
        fail("is no JSON object with the members of a settings file");
    if (settings->configurationHost.find("://") == std::string::npos)
        fail("needs a configurationHost with its scheme, such as \"https://config.example.com\"");
    if (settings->cipherSecret.empty())
        fail("needs a cipherSecret, without which the web API can't read a request");
    return *settings;
}
