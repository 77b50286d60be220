/*
 * Loads string pairs from an Android XML resource through Java calls and keeps them in memory.
 * Access goes through Loaded, which reads the resource when nothing is held yet; later changes
 * touch the map alone.
 */
#include "unused/platform/AppConfigurationLoader.h"

namespace Ombrine {
AppConfigurationLoader::Entries& AppConfigurationLoader::Loaded()
{
    // An empty map counts as loaded, so a missing resource isn't looked up again until Reload.
    if (!m_appConfiguration)
        m_appConfiguration = LoadAndroidConfiguration(m_confName);
    return *m_appConfiguration;
}

std::optional<std::string> AppConfigurationLoader::GetString(std::string_view key)
{
    const auto entry = Loaded().find(key);
    return entry == Loaded().end() ? std::nullopt : std::optional(entry->second);
}

void AppConfigurationLoader::Reload()
{
    // Dropping the old entries first makes Loaded read again, and discards the values from
    // SetString.
    m_appConfiguration.reset();
    Loaded();
}

AppConfigurationLoader::Entries AppConfigurationLoader::LoadAndroidConfiguration(const std::string& resourceName)
{
    const auto resources = CallJava<JavaObject>(java::CurrentActivity(), "getResources");
    const auto package = CallJava<std::string>(java::CurrentActivity(), "getPackageName");
    const auto id = CallJava<int32_t>(resources, "getIdentifier", {resourceName, "xml", package});
    Entries entries;
    // Android's getIdentifier returns 0 when there is no such resource.
    if (id == 0)
        return entries;
    const auto parser = CallJava<JavaObject>(resources, "getXml", {id});
    ReadXmlProperties(parser, entries);
    parser->Call("close");
    return entries;
}

void AppConfigurationLoader::ReadXmlProperties(const JavaObject& parser, Entries& entries)
{
    enum ParserEvent { EndOfDocument = 1, StartTag = 2, EndTag = 3, ElementText = 4 };

    std::optional<std::string> name;
    std::optional<std::string> text;
    for (auto event = CallJava<int32_t>(parser, "getEventType"); event != EndOfDocument;
         event = CallJava<int32_t>(parser, "next")) {
        if (event == StartTag) {
            name = CallJava<std::string>(parser, "getName");
        } else if (event == ElementText) {
            text = CallJava<std::string>(parser, "getText");
        } else if (event == EndTag && name && text) {
            // Name and text are cleared after each entry, so the end of an enclosing element adds
            // nothing: <a><b>x</b></a> gives just b = x. A repeated name keeps its last text.
            entries[*name] = *text;
            name.reset();
            text.reset();
        }
    }
}
} // namespace Ombrine
