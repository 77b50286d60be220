/*
 * Merges the kits' description files into one Setting object, which is made at its first use.
 * refreshKits empties the collections and reads the files in path order, and AddKit sorts each
 * kit's entries by platform. Classes of the older view kits are dropped last, once the entries of
 * all files are in, so it doesn't matter which file brings the web view kit.
 */
#include "unused/sdk/Setting.h"

#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/base/Reset.h"

#include <filesystem>
#include <set>

namespace VelquorS::VQGPlugin {
static std::optional<Setting> s_setting;
// After a reset the next Instance reads the files again. References that Instance gave out before
// are then dangling.
static const bool s_resetsSetting = OnReset([] { s_setting.reset(); }, true);

static std::set<std::string> KitDescriptionFiles()
{
    // A directory is walked in no specified order. The sorted set makes the outcome repeatable,
    // which matters because the first file to name a kit wins and the lists grow in file order.
    std::set<std::string> files;
    // With an error code, a folder that can't be opened gives an empty range instead of an
    // exception, so a program without kits gets an empty Setting.
    std::error_code missing;
    for (const auto& entry :
         std::filesystem::recursive_directory_iterator(Resources::PackagedFile("VelquorS/Kits"), missing))
        if (entry.is_regular_file() && entry.path().string().ends_with(".vqplugin"))
            files.insert(entry.path());
    return files;
}

// A new settings class has to be added here. Until then, a kit that names it is absent from
// `kits`, though its platform entries are still merged.
static Internal::Plugin* SettingsOfClass(std::string_view name)
{
    if (name == "CoreKitSetting")
        return &CoreKitSetting::getInstance();
    if (name == "GoogleSignInKitSetting")
        return &GoogleSignInKitSetting::getInstance();
    if (name == "EmailAuthKitSetting")
        return &EmailAuthKitSetting::getInstance();
    if (name == "WebViewKitSetting")
        return &WebViewKitSetting::getInstance();
    return nullptr;
}

static const Json& RequireObject(const Json& value)
{
    if (!value.is_object())
        throw ReadError("an entry of a kit description is not an object");
    return value;
}

// One value stands for a list of one.
static Json AsList(const Json& value)
{
    // "a" becomes ["a"], while ["a", "b"] stays as it is and gives two entries.
    return value.is_array() ? value : Json::array({value});
}

// Turns each member's value into text. DropClass relies on this when it asks an entry for its
// "className" with a text as the default, which would throw for a number.
static Json TextsOf(const Json& object)
{
    Json texts = Json::object();
    for (const auto& entry : RequireObject(object).items())
        texts[entry.key()] = Utils::TextOf(entry.value());
    return texts;
}

static Json::array_t& ListUnder(Json& entries, const std::string& key)
{
    // emplace leaves an existing list alone and returns its position, so entries of several kits
    // gather under one key.
    return entries.emplace(key, Json::array()).first->get_ref<Json::array_t&>();
}

Setting& Setting::Instance()
{
    // The object exists before the files are read. If refreshKits throws, later calls return the
    // object with what was gathered and don't read again.
    if (!s_setting)
        s_setting.emplace().refreshKits();
    return *s_setting;
}

void Setting::refreshKits()
{
    kits.clear();
    pluginAndroid = Json::object();
    pluginiOS = Json::object();
    m_hasWebViewKit = false;
    for (const std::string& file : KitDescriptionFiles()) {
        std::string text;
        // Skips a file that has vanished since the folder was listed.
        if (Files::Read(file, text) == FileError::Missing)
            continue;
        const Json description = Utils::ParseObject(text);
        for (const auto& kit : description.items())
            AddKit(kit.key(), kit.value());
    }
    if (m_hasWebViewKit && WebViewKitSetting::getInstance().mergeLegacyVQPlugin)
        for (const std::string& className : WebViewKitSetting::getInstance().SkipKitNameArray)
            DropClass(className);
}

void Setting::AddKit(const std::string& name, const Json& kit)
{
    const std::string className = Utils::FindText(kit, "Setting").value_or("");
    // The map doesn't own the settings, which belong to their getInstance. When a second file
    // names the same kit, only this line ignores it; its platform entries below are added all the
    // same.
    if (Internal::Plugin* settings = SettingsOfClass(className))
        kits.emplace(name, settings);
    if (className == "WebViewKitSetting")
        m_hasWebViewKit = true;
    if (const Json* android = Utils::Find(kit, "Android"))
        for (const auto& entry : RequireObject(*android).items())
            AddAndroidEntry(entry.key(), entry.value());
    if (const Json* iphone = Utils::Find(kit, "iOS"))
        for (const auto& entry : RequireObject(*iphone).items())
            AddIphoneEntry(entry.key(), entry.value());
}

void Setting::AddAndroidEntry(const std::string& key, const Json& value)
{
    Json::array_t& list = ListUnder(pluginAndroid, key);
    for (const Json& element : AsList(value))
        list.push_back(element);
}

void Setting::AddIphoneEntry(const std::string& key, const Json& value)
{
    if (key == "UiView") {
        Json& views = *pluginiOS.emplace(key, Json::object()).first;
        // View names must be unique over all kits, so a second kit with the same view stops the
        // reading instead of silently replacing the first.
        for (const auto& view : RequireObject(value).items())
            if (!views.emplace(view.key(), Utils::TextOf(view.value())).second)
                throw ReadError("two kits declare the view " + view.key());
    } else if (key == "DeepLink" || key == "Transfer") {
        Json::array_t& list = ListUnder(pluginiOS, key);
        for (const Json& element : AsList(value))
            list.push_back(TextsOf(element));
    } else {
        ListUnder(pluginiOS, key).push_back(Utils::TextOf(value));
    }
}

void Setting::DropClass(const std::string& className)
{
    for (Json& entries : pluginAndroid) {
        // Erasing from a copy leaves the list whole when an object has no class name.
        Json::array_t list = entries;
        // Only objects are compared here. A plain text in an Android list stays, even when it
        // equals the class name.
        std::erase_if(list, [&](const Json& entry) {
            return entry.is_object() && Utils::RequireText(entry, "className") == className;
        });
        entries = std::move(list);
    }
    if (pluginiOS.contains("UiView"))
        pluginiOS["UiView"].erase(className);
    // The test for the key comes first because ListUnder would otherwise add an empty list.
    for (const char* key : {"DeepLink", "Transfer", "Request"})
        if (pluginiOS.contains(key))
            std::erase_if(ListUnder(pluginiOS, key), [&](const Json& entry) {
                // Here an entry may be an object or a plain text: for "VQGNoticeManager", both
                // that text and an object with it as "className" go. An object without a class
                // name doesn't throw, unlike in the Android lists.
                return (entry.is_object() ? entry.value("className", "") : Utils::TextOf(entry)) == className;
            });
}
} // namespace VelquorS::VQGPlugin
