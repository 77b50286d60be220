// Reads and writes what FIELDS lists as protobuf messages.
#include "engine/base/Fields.h"

#include <bit>

namespace engine {
namespace {
enum Wire : uint8_t { Varint, Fixed64Bits, Bytes, GroupStart, GroupEnd, Fixed32Bits };

constexpr int32_t Deepest = 100;

Wire WireOf(const TypeInfo& type)
{
    switch (type.kind) {
    case TypeInfo::Kind::Bool:
    case TypeInfo::Kind::Int32:
    case TypeInfo::Kind::Int64: return Varint;
    case TypeInfo::Kind::Float: return Fixed32Bits;
    case TypeInfo::Kind::Double: return Fixed64Bits;
    default: return Bytes;
    }
}

bool IsNumber(const TypeInfo& type)
{
    return type.kind <= TypeInfo::Kind::Double;
}

// Takes values off the front of some bytes. Each answers false when they end too early.
struct Input {
    const char* at;
    const char* end;

    bool IsEmpty() const { return at == end; }

    bool TakeVarint(uint64_t& value)
    {
        if (at != end && static_cast<int8_t>(*at) >= 0) {
            value = *at++;
            return true;
        }
        value = 0;
        for (int32_t shift = 0; shift < 70 && at != end; shift += 7) {
            const uint8_t byte = *at++;
            value |= static_cast<uint64_t>(byte & 127) << shift;
            if (byte < 128)
                return true;
        }
        return false;
    }

    template <class T>
    bool TakeFixed(T& value)
    {
        if (end - at < static_cast<ptrdiff_t>(sizeof(T)))
            return false;
        std::memcpy(&value, at, sizeof(T));
        at += sizeof(T);
        return true;
    }

    bool TakeBytes(Input& bytes)
    {
        uint64_t length;
        if (!TakeVarint(length) || length > static_cast<uint64_t>(end - at))
            return false;
        bytes = {at, at + length};
        at += length;
        return true;
    }

    bool Skip(Wire wire)
    {
        uint64_t number;
        uint32_t half;
        Input bytes;
        switch (wire) {
        case Varint: return TakeVarint(number);
        case Fixed64Bits: return TakeFixed(number);
        case Fixed32Bits: return TakeFixed(half);
        case Bytes: return TakeBytes(bytes);
        case GroupStart: return SkipGroup();
        default: return false;
        }
    }

    bool SkipGroup() // with the groups in it
    {
        for (int32_t open = 1; open > 0;) {
            uint64_t tag;
            if (!TakeVarint(tag))
                return false;
            const Wire wire = static_cast<Wire>(tag & 7);
            if (wire == GroupStart)
                ++open;
            else if (wire == GroupEnd)
                --open;
            else if (!Skip(wire))
                return false;
        }
        return true;
    }
};

bool ReadRecord(void* record, std::span<const Field> fields, Input input, int32_t depth);

bool ReadNumber(void* value, const TypeInfo& type, Input& input)
{
    if (type.kind == TypeInfo::Kind::Float)
        return input.TakeFixed(*static_cast<float*>(value));
    if (type.kind == TypeInfo::Kind::Double)
        return input.TakeFixed(*static_cast<double*>(value));
    uint64_t number;
    if (!input.TakeVarint(number))
        return false;
    if (type.kind == TypeInfo::Kind::Int32)
        *static_cast<int32_t*>(value) = static_cast<int32_t>(number);
    else if (type.kind == TypeInfo::Kind::Int64)
        *static_cast<int64_t*>(value) = static_cast<int64_t>(number);
    else
        *static_cast<bool*>(value) = number != 0;
    return true;
}

bool ReadSingle(void* value, const TypeInfo& type, Input& input, int32_t depth)
{
    if (IsNumber(type))
        return ReadNumber(value, type, input);
    Input bytes;
    if (!input.TakeBytes(bytes))
        return false;
    switch (type.kind) {
    case TypeInfo::Kind::String: static_cast<std::string*>(value)->assign(bytes.at, bytes.end); return true;
    case TypeInfo::Kind::Text: return type.parse(value, {bytes.at, bytes.end});
    case TypeInfo::Kind::Struct: return depth < Deepest && ReadRecord(value, type.fields(), bytes, depth + 1);
    default: return true; // references don't travel
    }
}

// The place for one more entry. An array has a fixed number of them: `filled` counts on. Null when it is full.
void* NextEntry(void* list, const TypeInfo& type, size_t& filled)
{
    const size_t count = type.count(list);
    type.resize(list, count + 1);
    if (type.count(list) > count)
        return type.at(list, count);
    return filled < count ? type.at(list, filled++) : nullptr;
}

bool ReadEntries(void* list, const TypeInfo& type, Wire wire, Input& input, size_t& filled, int32_t depth)
{
    const TypeInfo& element = *type.element();
    const auto readEntry = [&](Input& from) {
        void* entry = NextEntry(list, type, filled);
        return entry ? ReadSingle(entry, element, from, depth) : from.Skip(WireOf(element));
    };
    if (wire != Bytes || !IsNumber(element))
        return readEntry(input);
    Input packed;
    if (!input.TakeBytes(packed))
        return false;
    while (!packed.IsEmpty())
        if (!readEntry(packed))
            return false;
    return true;
}

// The number under which a field travels. A negative one marks a number whose tag announces bytes although a plain
// varint follows.
int32_t NumberOf(const Field& field)
{
    return std::abs(field.number);
}

Wire TagOf(const Field& field, const TypeInfo& single)
{
    return field.number < 0 ? Bytes : WireOf(single);
}

bool ReadRecord(void* record, std::span<const Field> fields, Input input, int32_t depth)
{
    std::vector<size_t> filled; // by field, for arrays
    size_t next = 0;            // rows bring their fields in the order of the list
    while (!input.IsEmpty()) {
        uint64_t tag;
        if (!input.TakeVarint(tag))
            return false;
        if (tag == 0)
            return true; // ends a record early
        const Wire wire = static_cast<Wire>(tag & 7);
        const uint64_t number = tag >> 3;
        if (number == 0 || number > INT32_MAX)
            return false;

        size_t place = next;
        for (size_t tried = 0; tried < fields.size() && NumberOf(fields[place]) != static_cast<int32_t>(number);
             ++tried)
            if (++place == fields.size())
                place = 0;
        const Field* field =
            fields.empty() || NumberOf(fields[place]) != static_cast<int32_t>(number) ? nullptr : &fields[place];
        const TypeInfo* type = field ? field->type : nullptr;
        const bool isList = type && type->kind == TypeInfo::Kind::List,
                   isOptional = type && type->kind == TypeInfo::Kind::Optional;
        const TypeInfo* single = isList || isOptional ? type->element() : type;
        const bool isPacked = isList && wire == Bytes && IsNumber(*single);
        if (!field || (TagOf(*field, *single) != wire && !isPacked)) {
            if (!input.Skip(wire))
                return false;
            continue;
        }
        next = place + 1 == fields.size() ? 0 : place + 1;

        void* value = static_cast<char*>(record) + field->offset;
        if (isList) {
            filled.resize(fields.size());
            if (!ReadEntries(value, *type, wire, input, filled[place], depth))
                return false;
            continue;
        }
        if (isOptional) {
            if (type->count(value) == 0)
                type->resize(value, 1);
            value = type->at(value, 0);
        }
        if (!ReadSingle(value, *single, input, depth))
            return false;
    }
    return true;
}

void PutVarint(std::string& bytes, uint64_t value)
{
    for (; value > 127; value >>= 7)
        bytes += static_cast<char>(value | 128);
    bytes += static_cast<char>(value);
}

void PutTag(std::string& bytes, int32_t number, Wire wire)
{
    PutVarint(bytes, static_cast<uint64_t>(number) << 3 | wire);
}

void PutBytes(std::string& bytes, std::string_view value)
{
    PutVarint(bytes, value.size());
    bytes += value;
}

template <class T>
void PutFixed(std::string& bytes, const void* value)
{
    bytes.append(static_cast<const char*>(value), sizeof(T));
}

void WriteSingle(std::string& bytes, const void* value, const TypeInfo& type)
{
    switch (type.kind) {
    case TypeInfo::Kind::Bool: return PutVarint(bytes, *static_cast<const bool*>(value));
    case TypeInfo::Kind::Int32: // ten bytes if negative
        return PutVarint(bytes, static_cast<int64_t>(*static_cast<const int32_t*>(value)));
    case TypeInfo::Kind::Int64: return PutVarint(bytes, *static_cast<const int64_t*>(value));
    case TypeInfo::Kind::Float: return PutFixed<float>(bytes, value);
    case TypeInfo::Kind::Double: return PutFixed<double>(bytes, value);
    case TypeInfo::Kind::String: return PutBytes(bytes, *static_cast<const std::string*>(value));
    case TypeInfo::Kind::Text: return PutBytes(bytes, type.print(value));
    default: return PutBytes(bytes, WriteProtobuf(value, type));
    }
}

void WriteField(std::string& bytes, const Field& field, const void* value)
{
    const TypeInfo& type = *field.type;
    const int32_t number = NumberOf(field);
    const auto at = [&](size_t i) { return type.at(const_cast<void*>(value), i); };
    switch (type.kind) {
    case TypeInfo::Kind::Ref:
    case TypeInfo::Kind::Child: return;
    case TypeInfo::Kind::List: {
        const TypeInfo& element = *type.element();
        const size_t count = type.count(value);
        if (IsNumber(element) && count) {
            std::string packed;
            for (size_t i = 0; i < count; ++i)
                WriteSingle(packed, at(i), element);
            PutTag(bytes, number, Bytes);
            PutBytes(bytes, packed);
            return;
        }
        for (size_t i = 0; i < count; ++i) {
            PutTag(bytes, number, Bytes);
            WriteSingle(bytes, at(i), element);
        }
        return;
    }
    case TypeInfo::Kind::Optional: // what is there is written, zero or not
        if (type.count(value) == 0)
            return;
        PutTag(bytes, number, WireOf(*type.element()));
        return WriteSingle(bytes, at(0), *type.element());
    default: {
        std::string written;
        WriteSingle(written, value, type);
        if (written.find_first_not_of('\0') == written.npos)
            return;
        PutTag(bytes, number, TagOf(field, type));
        bytes += written;
    }
    }
}
} // namespace

bool ReadProtobuf(void* value, const TypeInfo& type, std::string_view bytes)
{
    return type.kind == TypeInfo::Kind::Struct &&
           ReadRecord(value, type.fields(), {bytes.data(), bytes.data() + bytes.size()}, 0);
}

std::string WriteProtobuf(const void* value, const TypeInfo& type)
{
    std::string bytes;
    if (type.kind != TypeInfo::Kind::Struct)
        return bytes;
    std::vector<Field> fields;
    for (const Field& field : type.fields())
        if (field.number != 0)
            fields.push_back(field);
    std::ranges::stable_sort(fields, {}, NumberOf);
    for (const Field& field : fields)
        WriteField(bytes, field, static_cast<const char*>(value) + field.offset);
    return bytes;
}
} // namespace engine
