#pragma once
#include "sdk/bridge/Result.h"

#include <nlohmann/json_fwd.hpp>

namespace VelquorS {
// One named property of the publisher's TCP channel. The functions below make each kind.
struct TCPSessionProperty {
    enum : int32_t { KeyOnly, WithValue };

    enum : int32_t { StringType, IntType, LongType, BoolType };

    // Takes the members whose keys are present. Throws ReadError for a value that doesn't convert.
    static TCPSessionProperty FromJson(const nlohmann::ordered_json& dic);

    // Leaves out a text that is absent.
    nlohmann::ordered_json toDictionary() const;
    std::string ToString() const;

    MaybeText Key;
    MaybeText StringValueProperty = "";
    int32_t IntValueProperty = 0;
    int64_t LongValueProperty = 0;
    bool BoolValueProperty = false;
    int32_t PropertyType = KeyOnly;
    int32_t ValueType = StringType;
};

TCPSessionProperty TCPSessionKeyOnlyProperty(MaybeText key);
TCPSessionProperty TCPSessionStringProperty(MaybeText key, MaybeText value);
TCPSessionProperty TCPSessionIntProperty(MaybeText key, int32_t value);
TCPSessionProperty TCPSessionLongProperty(MaybeText key, int64_t value);
TCPSessionProperty TCPSessionBoolProperty(MaybeText key, bool value);
} // namespace VelquorS
