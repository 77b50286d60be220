#include "engine/system/Settings.h"

#include "engine/base/Assert.h"
#include "engine/base/FieldsJson.h"
#include "engine/base/Files.h"
#include "engine/base/Reset.h"
#include "engine/system/Application.h"
#include "engine/system/SystemInternal.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {
using Setting = std::variant<int32_t, float, std::string>;

struct Store {
    std::map<std::string, Setting, std::less<>> values;
    std::string folder; // that they were read from; empty: in memory
    bool changed = false;
};

Store s_store;

std::string FileIn(const std::string& folder)
{
    return folder + "/settings.json";
}

std::optional<Setting> ReadSetting(const Json& value)
{
    if (value.is_string())
        return value.get<std::string>();
    if (!value.is_number())
        return {};
    const double number = value.get<double>();
    if (value.is_number_float() && std::isfinite(static_cast<float>(number)))
        return static_cast<float>(number);
    if (value.is_number_integer() && number >= INT32_MIN && number <= INT32_MAX)
        return static_cast<int32_t>(number);
    return {};
}

// Answers null for a text that is no JSON.
Json ParseSettings(std::string_view text)
{
    try {
        return internal::ParseJsonWithDoubles(text);
    } catch (const std::runtime_error&) {
        return {};
    }
}

void Load(const std::string& folder)
{
    s_store = {{}, folder, false};
    std::string text;
    if (folder.empty())
        return;
    const FileError error = Files::Read(FileIn(folder), text);
    if (error == FileError::Missing)
        return;
    const Json file = ParseSettings(text);
    if (error != FileError::None || !file.is_object())
        return Log::Error("The settings can't be read; the defaults hold");

    size_t strange = 0;
    for (const auto& [key, value] : file.items()) {
        if (auto setting = ReadSetting(value))
            s_store.values[key] = std::move(*setting);
        else
            ++strange;
    }
    if (strange)
        Log::Warning("{} settings are no number and no text; their defaults hold", strange);
}

Store& Now()
{
    const std::string& folder = internal::StartOptions().data;
    if (folder != s_store.folder)
        Load(folder);
    return s_store;
}

template <class T>
T Get(std::string_view key, T otherwise)
{
    const Store& store = Now();
    const auto found = store.values.find(key);
    const T* value = found == store.values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : std::move(otherwise);
}

const bool s_resetsSettings = OnReset([] { s_store = {}; }, true);
} // namespace

bool Settings::Has(std::string_view key)
{
    return Now().values.contains(key);
}

int32_t Settings::GetInt(std::string_view key, int32_t otherwise)
{
    return Get(key, otherwise);
}

float Settings::GetFloat(std::string_view key, float otherwise)
{
    return Get(key, otherwise);
}

std::string Settings::GetText(std::string_view key, std::string otherwise)
{
    return Get(key, std::move(otherwise));
}

void Settings::Set(std::string_view key, Setting value)
{
    ASSERT(IsMainThread(), "the settings have no lock");
    Store& store = Now();
    store.values.insert_or_assign(std::string(key), std::move(value));
    store.changed = true;
}

void Settings::Delete(std::string_view key)
{
    Store& store = Now();
    const auto found = store.values.find(key);
    if (found == store.values.end())
        return;
    store.values.erase(found);
    store.changed = true;
}

void Settings::Flush()
{
    Store& store = Now();
    if (!store.changed || store.folder.empty())
        return;
    Json file = Json::object();
    auto& members = file.get_ref<Json::object_t&>();
    members.reserve(store.values.size());
    for (const auto& [key, value] : store.values)
        members.emplace_back(key, std::visit([](const auto& held) { return Json(held); }, value));
    // Bytes that are no text are replaced: one bad value must not keep all the others from the disk.
    const std::string text = file.dump(1, ' ', false, Json::error_handler_t::replace);
    if (Files::Write(FileIn(store.folder), text) == FileError::None)
        store.changed = false;
    else
        Log::Error("The settings could not be saved");
}
} // namespace engine
