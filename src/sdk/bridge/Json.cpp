#include "sdk/bridge/Json.h"

#include "core/text/StringExts.h"
#include "engine/base/Log.h"

#include <charconv>

namespace VelquorS::Internal {
template <class Number>
static Number ReadNumber(std::string_view text)
{
    Number number{};
    const char* last = text.data() + text.size();
    const auto [end, error] = std::from_chars(text.data(), last, number);
    if (error != std::errc() || end != last)
        throw ReadError("a value of the SDK is not a number");
    return number;
}

std::string Utils::ToJson(const Json& value)
{
    return value.dump(-1, ' ', false, Json::error_handler_t::replace);
}

Json Utils::ParseObject(std::string_view text)
{
    // Copying and writing JSON recurse, so a hostile depth would overflow the stack.
    const auto limitDepth = [](int depth, Json::parse_event_t, Json&) {
        if (depth > 64)
            throw ReadError("a text of the SDK is nested too deeply");
        return true;
    };
    Json parsed = Json::parse(text, limitDepth, false);
    if (!parsed.is_object())
        throw ReadError("a text of the SDK is not a JSON object");
    return parsed;
}

std::string Utils::TextOf(const Json& value)
{
    if (value.is_string())
        return value.get<std::string>();
    if (value.is_boolean())
        return BoolText(value.get<bool>());
    return value.is_null() ? std::string() : ToJson(value);
}

int32_t Utils::ToInt(std::string_view text)
{
    return ReadNumber<int32_t>(text);
}

int64_t Utils::ToLong(std::string_view text)
{
    return ReadNumber<int64_t>(text);
}

bool Utils::ToBool(std::string_view text)
{
    if (StringExts::EqualsIgnoreCase(text, "true"))
        return true;
    if (StringExts::EqualsIgnoreCase(text, "false"))
        return false;
    throw ReadError("a value of the SDK is not a boolean");
}

const Json* Utils::Find(const Json& dic, const std::string& key)
{
    if (!dic.is_object())
        throw ReadError("a value of the SDK is not an object");
    const auto found = dic.find(key);
    return found == dic.end() || found->is_null() ? nullptr : &*found;
}

MaybeText Utils::FindText(const Json& dic, const std::string& key)
{
    const Json* value = Find(dic, key);
    return value ? MaybeText(TextOf(*value)) : std::nullopt;
}

MaybeText DicExtension::GetString(const Json& dic, const std::string& key)
{
    if (MaybeText text = Utils::FindText(dic, key))
        return text;
    engine::Log::Info("key not found : {}", key);
    return std::nullopt;
}

std::string DicExtension::GetText(const Json& dic, const std::string& key)
{
    return GetString(dic, key).value_or("");
}

int32_t DicExtension::GetInt(const Json& dic, const std::string& key)
{
    return Utils::ToInt(GetString(dic, key).value_or("0"));
}

MaybeResult DicExtension::GetResult(const Json& dic)
{
    const Json* result = Utils::Find(dic, "result");
    if (!result)
        return std::nullopt;
    return Result{GetText(*result, "domain"), GetInt(*result, "code"), GetInt(*result, "detailCode"),
                  GetText(*result, "message")};
}

// --- Nothing calls these yet ---

std::string Utils::RequireText(const Json& dic, const std::string& key)
{
    if (MaybeText text = FindText(dic, key))
        return std::move(*text);
    throw ReadError(key + " is missing");
}

double Utils::ToDouble(const std::string& text)
{
    return ReadNumber<double>(text);
}

const Json& Utils::RequireList(const Json& dic, const std::string& key)
{
    const Json* list = Find(dic, key);
    if (!list || !list->is_array())
        throw ReadError(key + " is not a list");
    return *list;
}

bool DicExtension::GetBool(const Json& dic, const std::string& key)
{
    return Utils::ToBool(GetString(dic, key).value_or("false"));
}
} // namespace VelquorS::Internal
