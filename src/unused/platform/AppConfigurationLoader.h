#pragma once
#include "platform/JavaCalls.h"

#include <optional>

namespace Ombrine {
// Reads a flat configuration that is packaged as an XML resource: each element with a text is one entry. It loads on
// first use. A missing resource gives an empty configuration; an error of the Java side leaves it unloaded.
class AppConfigurationLoader {
public:
    using Entries = std::map<std::string, std::string, std::less<>>;

    explicit AppConfigurationLoader(std::string confName = "quenmor") : m_confName(std::move(confName)) {}

    bool ContainsKey(std::string_view key) { return Loaded().contains(key); }

    std::optional<std::string> GetString(std::string_view key);

    // The value lasts until Reload. Nothing is written back.
    void SetString(const std::string& key, std::string value) { Loaded()[key] = std::move(value); }

    void Reload();

    static Entries LoadAndroidConfiguration(const std::string& resourceName);
    static void ReadXmlProperties(const JavaObject& parser, Entries& entries);

private:
    Entries& Loaded();

    std::string m_confName;
    std::optional<Entries> m_appConfiguration;
};
} // namespace Ombrine
