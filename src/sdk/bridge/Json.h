#pragma once
#include "engine/base/Fields.h"
#include "sdk/bridge/Result.h"

#include <stdexcept>
#include <vector>

#include <nlohmann/json.hpp>

namespace VelquorS {
// The platform relies on the order of keys.
using Json = nlohmann::ordered_json;

// Thrown when the platform's JSON is not what its reader expects. The description never quotes the JSON.
struct ReadError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

namespace Internal::Utils {
// Invalid UTF-8 is replaced.
std::string ToJson(const Json& value);

// Throws ReadError unless the text is a JSON object of a sane depth.
Json ParseObject(std::string_view text);

// A text as it is, a boolean as "True" or "False", null as nothing and all else as its JSON.
std::string TextOf(const Json& value);

inline const char* BoolText(bool value)
{
    return value ? "True" : "False";
}

// These throw ReadError when the text is anything else.
int32_t ToInt(std::string_view text);
int64_t ToLong(std::string_view text);
double ToDouble(const std::string& text);
bool ToBool(std::string_view text);

// An enumerator's name, or the number of a value that has none.
template <class Enum>
std::string EnumText(Enum value)
{
    const std::string_view name = NameOf(value);
    return name.empty() ? std::to_string(static_cast<int32_t>(value)) : std::string(name);
}

template <class T>
Json OrNull(const std::optional<T>& value)
{
    return value ? Json(*value) : Json();
}

// Returns null when the key is missing or holds null. Throws ReadError when `dic` is no object.
const Json* Find(const Json& dic, const std::string& key);

// The text form of a value, or nothing where Find gives null. Unlike DicExtension, it doesn't log a missing key.
MaybeText FindText(const Json& dic, const std::string& key);

// Both throw ReadError when the value is missing, the second also when it is no array.
std::string RequireText(const Json& dic, const std::string& key);
const Json& RequireList(const Json& dic, const std::string& key);

// Reads each element of a list. Without a list there is no result.
template <class Reader>
auto ReadList(const Json* list, Reader read) -> std::optional<std::vector<decltype(read(*list))>>
{
    if (!list || !list->is_array())
        return std::nullopt;
    std::vector<decltype(read(*list))> records;
    for (const Json& element : *list)
        records.push_back(read(element));
    return records;
}
} // namespace Internal::Utils

// Reads the values of a JSON object through their text form. A missing key is logged and gives the empty value.
namespace Internal::DicExtension {
MaybeText GetString(const Json& dic, const std::string& key);
std::string GetText(const Json& dic, const std::string& key);
int32_t GetInt(const Json& dic, const std::string& key);
bool GetBool(const Json& dic, const std::string& key);

// Reads the object under "result". Its absence is not logged.
MaybeResult GetResult(const Json& dic);
} // namespace Internal::DicExtension

namespace Utils = Internal::Utils;
namespace DicExtension = Internal::DicExtension;
} // namespace VelquorS
