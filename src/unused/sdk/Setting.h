#pragma once
#include "sdk/bridge/Json.h"
#include "unused/sdk/KitSettings.h"

#include <map>

namespace VelquorS::VQGPlugin {
// Merges what the kits declare about themselves, for a build for a phone. Each kit ships a ".vqplugin" file somewhere
// below "VelquorS/Kits" in the program's content folder.
class Setting {
public:
    static constexpr const char* VERSION = "1.4.6";

    // Reads the files at its first use.
    static Setting& Instance();

    // Reads the files again, in the order of their paths. Throws ReadError at the first mistake in them; what was
    // gathered until then stays.
    void refreshKits();

    // The settings of each kit that names a known class. The first file that names a kit wins.
    std::map<std::string, Internal::Plugin*> kits;

    // The Android entries of all kits: a list under each key.
    Json pluginAndroid = Json::object();

    // The iPhone entries: texts by name under "UiView", a list of such objects under "DeepLink" and "Transfer", and a
    // list of texts under any other key.
    Json pluginiOS = Json::object();

    bool isUse = false;

private:
    void AddKit(const std::string& name, const Json& kit);
    void AddAndroidEntry(const std::string& key, const Json& value);
    void AddIphoneEntry(const std::string& key, const Json& value);
    void DropClass(const std::string& className);

    bool m_hasWebViewKit = false;
};
} // namespace VelquorS::VQGPlugin
