#include "engine/base/Fields.h"

#include "engine/base/FieldsJson.h"

#include <charconv>
#include <memory>
#include <mutex>
#include <typeindex>
#include <unordered_map>

#include <cxxabi.h>
#include <nlohmann/json.hpp>

namespace engine {
std::vector<Field> Lists::Join(std::span<const Field> base, uint32_t offset, std::span<const Field> own)
{
    std::vector<Field> all(base.begin(), base.end());
    for (Field& field : all)
        field.offset += offset;
    all.insert(all.end(), own.begin(), own.end());
    return all;
}

std::string_view Lists::ReadableName(const std::type_info& type)
{
    static std::mutex& mutex = *new std::mutex;
    static std::unordered_map<std::type_index, std::string>& names =
        *new std::unordered_map<std::type_index, std::string>;
    const std::scoped_lock lock(mutex);
    std::string& name = names[type];
    if (name.empty()) {
        const std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                          std::free);
        name = text ? text.get() : type.name();
        if (name.starts_with("engine::"))
            name.erase(0, 8);
    }
    return name;
}

double Lists::NumberIn(std::string_view text)
{
    double number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::isfinite(number) ? number : 0;
}

namespace {
bool IsScalar(const TypeInfo& type)
{
    return type.kind <= TypeInfo::Kind::Double;
}

// "" when equal, else the way down to what parts them and both values: ".points[3].x: 1.0 != 2.0".
std::string Parting(const void* a, const void* b, const TypeInfo& type)
{
    const auto both = [](const Json& left, const Json& right) { return ": " + left.dump() + " != " + right.dump(); };
    switch (type.kind) {
    case TypeInfo::Kind::Struct:
        for (const Field& field : type.fields()) {
            const std::string parting = Parting(static_cast<const char*>(a) + field.offset,
                                                static_cast<const char*>(b) + field.offset, *field.type);
            if (!parting.empty())
                return fmt::format(".{}{}", field.name, parting);
        }
        return {};
    case TypeInfo::Kind::List:
    case TypeInfo::Kind::Optional: {
        const size_t counts[] = {type.count(a), type.count(b)};
        const TypeInfo& element = *type.element();
        const auto at = [&](const void* list, size_t i) { return type.at(const_cast<void*>(list), i); };
        for (size_t i = 0; i < std::min(counts[0], counts[1]); ++i) {
            const std::string parting = Parting(at(a, i), at(b, i), element);
            if (parting.empty())
                continue;
            return type.kind == TypeInfo::Kind::List ? fmt::format("[{}]{}", i, parting) : parting;
        }
        if (counts[0] == counts[1])
            return {};
        if (type.kind == TypeInfo::Kind::List)
            return fmt::format(": {} != {} entries", counts[0], counts[1]);
        return both(WriteJson(a, type), WriteJson(b, type));
    }
    case TypeInfo::Kind::Ref:
    case TypeInfo::Kind::Child:
        if (type.target(a) == type.target(b))
            return {};
        break;
    default:
        if (IsScalar(type) && std::memcmp(a, b, type.size) == 0)
            return {};
        if (IsScalar(type))
            return both(WriteJson(a, type), WriteJson(b, type));
        break;
    }
    const Json left = WriteJson(a, type), right = WriteJson(b, type);
    return left == right ? std::string() : both(left, right);
}
} // namespace

std::string Difference(const void* a, const void* b, const TypeInfo& type)
{
    const std::string parting = Parting(a, b, type);
    return parting.starts_with('.') ? parting.substr(1) : parting;
}
} // namespace engine
