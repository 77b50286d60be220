#pragma once
#include "sdk/bridge/Json.h"

namespace VelquorS::Internal {
// One answer of the platform. Its readers throw ReadError for a value of the wrong kind.
class CallbackMessage {
public:
    explicit CallbackMessage(std::string text) : message(std::move(text)), messageDic(Utils::ParseObject(message)) {}

    MaybeText GetString(const std::string& key) const { return DicExtension::GetString(messageDic, key); }

    std::string GetText(const std::string& key) const { return DicExtension::GetText(messageDic, key); }

    int32_t GetInt(const std::string& key) const { return DicExtension::GetInt(messageDic, key); }

    bool GetBool(const std::string& key) const { return DicExtension::GetBool(messageDic, key); }

    MaybeResult GetResult() const { return DicExtension::GetResult(messageDic); }

    int32_t GetHandlerNum() const { return GetInt("handlerNum"); }

    // Both return null, with a warning, when the key is missing.
    const Json* GetList(const std::string& key) const { return GetOfKind(key, Json::value_t::array); }

    const Json* GetDictionary(const std::string& key) const { return GetOfKind(key, Json::value_t::object); }

    // Reads a record that has a static FromJson.
    template <class Record>
    std::optional<Record> GetObject(const std::string& key) const
    {
        const Json* value = Utils::Find(messageDic, key);
        return value ? std::optional(Record::FromJson(*value)) : std::nullopt;
    }

    const std::string& ToString() const { return message; }

    // The text with tokens, keys and receipts masked.
    std::string ToLogText() const;

    const std::string message;
    const Json messageDic;

private:
    const Json* GetOfKind(const std::string& key, Json::value_t kind) const;
};
} // namespace VelquorS::Internal
