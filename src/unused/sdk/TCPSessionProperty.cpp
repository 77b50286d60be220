/*
 * Converts a channel property to and from JSON and makes one of each kind. A property has room for
 * every type of value at once, and PropertyType and ValueType tell which of them counts. The
 * makers fill in one value and leave the rest at the defaults, and toDictionary writes the unused
 * numbers and flag too.
 */
#include "unused/sdk/TCPSessionProperty.h"

#include "sdk/bridge/Json.h"

#include <fmt/format.h>

namespace VelquorS {
TCPSessionProperty TCPSessionProperty::FromJson(const Json& dic)
{
    using namespace Utils;
    TCPSessionProperty property;
    property.Key = FindText(dic, "Key");
    // An absent text replaces the default "" with nothing, so toDictionary leaves "StringValue"
    // out again. A property from TCPSessionKeyOnlyProperty keeps the "" and does write it.
    property.StringValueProperty = FindText(dic, "StringValue");
    property.IntValueProperty = ToInt(FindText(dic, "IntValue").value_or("0"));
    property.LongValueProperty = ToLong(FindText(dic, "LongValue").value_or("0"));
    property.BoolValueProperty = ToBool(FindText(dic, "BooleanValue").value_or("false"));
    // Without the two type members, 0 and 0 make this a key-only property of StringType. Other
    // numbers are kept without a check against the enums.
    property.PropertyType = ToInt(FindText(dic, "PropertyType").value_or("0"));
    property.ValueType = ToInt(FindText(dic, "ValueType").value_or("0"));
    return property;
}

Json TCPSessionProperty::toDictionary() const
{
    Json dic;
    if (Key)
        dic["Key"] = *Key;
    if (StringValueProperty)
        dic["StringValue"] = *StringValueProperty;
    dic["IntValue"] = IntValueProperty;
    dic["LongValue"] = LongValueProperty;
    dic["BooleanValue"] = BoolValueProperty;
    dic["PropertyType"] = PropertyType;
    dic["ValueType"] = ValueType;
    return dic;
}

std::string TCPSessionProperty::ToString() const
{
    return fmt::format("[TCPSessionProperty] Key({}), StringValueProperty({}), IntValueProperty({}), "
                       "LongValueProperty({}), BoolValueProperty({}), PropertyType({}), ValueType({})",
                       Key.value_or(""), StringValueProperty.value_or(""), IntValueProperty, LongValueProperty,
                       Utils::BoolText(BoolValueProperty), PropertyType, ValueType);
}

TCPSessionProperty TCPSessionKeyOnlyProperty(MaybeText key)
{
    return {.Key = key};
}

TCPSessionProperty TCPSessionStringProperty(MaybeText key, MaybeText value)
{
    // ValueType needs no mention, because its default is already StringType.
    return {.Key = key, .StringValueProperty = value, .PropertyType = TCPSessionProperty::WithValue};
}

TCPSessionProperty TCPSessionIntProperty(MaybeText key, int32_t value)
{
    using Property = TCPSessionProperty;
    // Designated initializers must follow the order in which the fields are declared, so moving a
    // field in the struct means changing these makers as well.
    return {.Key = key, .IntValueProperty = value, .PropertyType = Property::WithValue, .ValueType = Property::IntType};
}

TCPSessionProperty TCPSessionLongProperty(MaybeText key, int64_t value)
{
    using Property = TCPSessionProperty;
    return {
        .Key = key, .LongValueProperty = value, .PropertyType = Property::WithValue, .ValueType = Property::LongType};
}

TCPSessionProperty TCPSessionBoolProperty(MaybeText key, bool value)
{
    using Property = TCPSessionProperty;
    return {
        .Key = key, .BoolValueProperty = value, .PropertyType = Property::WithValue, .ValueType = Property::BoolType};
}
} // namespace VelquorS
