#include "engine/base/FieldsJson.h"

#include "engine/assets/AssetReaders.h"
#include "engine/math/Palette.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <charconv>
#include <stdexcept>

#include <nlohmann/json.hpp>

namespace engine {
namespace internal {
namespace {
constexpr size_t MostLogged = 20;
constexpr double ExactInDouble = 9007199254740992; // 2^53: whole numbers up to it lose nothing

char Lower(char c)
{
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
}

uint32_t LooseHash(std::string_view name)
{
    uint32_t hash = 2166136261u;
    for (char c : name)
        if (c != '_')
            hash = (hash ^ static_cast<uint8_t>(Lower(c))) * 16777619u;
    return hash;
}

bool LooselyEqual(std::string_view a, std::string_view b, bool withCase = false)
{
    size_t i = 0, j = 0;
    while (true) {
        while (i < a.size() && a[i] == '_')
            ++i;
        while (j < b.size() && b[j] == '_')
            ++j;
        if (i == a.size() || j == b.size())
            return i == a.size() && j == b.size();
        if (withCase ? a[i] != b[j] : Lower(a[i]) != Lower(b[j]))
            return false;
        ++i;
        ++j;
    }
}

// The names of one record's fields, to be found in one step however many there are.
class FieldNames {
public:
    explicit FieldNames(std::span<const Field> fields)
    {
        while (m_places.size() < fields.size() * 2 + 1)
            m_places.resize(m_places.size() * 2);
        for (const Field& field : fields) {
            size_t at = LooseHash(field.name) & (m_places.size() - 1);
            while (m_places[at].field)
                at = (at + 1) & (m_places.size() - 1);
            m_places[at] = {LooseHash(field.name), &field};
        }
    }

    const Field* Find(std::string_view name) const
    {
        const uint32_t hash = LooseHash(name);
        const Field* loose = nullptr;
        for (size_t at = hash & (m_places.size() - 1); m_places[at].field; at = (at + 1) & (m_places.size() - 1)) {
            const auto& [otherHash, field] = m_places[at];
            if (otherHash != hash)
                continue;
            if (field->name == name)
                return field;
            if (LooselyEqual(field->name, name, loose != nullptr))
                loose = field;
        }
        return loose;
    }

private:
    struct Place {
        uint32_t hash = 0;
        const Field* field = nullptr;
    };

    std::vector<Place> m_places = std::vector<Place>(4);
};

bool LooksLikeNumber(std::string_view text)
{
    return !text.empty() && text.find_first_not_of("0123456789+-.eE") == text.npos &&
           text.find_first_of("0123456789") <= 1;
}

// A number that fills the whole text. One too small for its type is 0.
template <class T>
std::optional<T> NumberIn(std::string_view text)
{
    if (!LooksLikeNumber(text))
        return {};
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (end != text.data() + text.size())
        return {};
    if (error == std::errc())
        return number;
    const size_t exponent = text.find_first_of("eE");
    const bool isTiny = exponent == text.npos ? text.find("0.") <= 1 : text[exponent + 1] == '-';
    if (!std::is_floating_point_v<T> || !isTiny)
        return {};
    return number;
}

std::optional<int64_t> Whole(double number)
{
    if (number != std::trunc(number) || std::abs(number) > ExactInDouble)
        return {};
    return static_cast<int64_t>(number);
}

std::optional<int64_t> ToInteger(const Json& json)
{
    if (json.is_number_unsigned() && json.get<uint64_t>() > INT64_MAX)
        return {};
    if (json.is_number_integer())
        return json.get<int64_t>();
    if (json.is_number_float())
        return Whole(json.get<double>());
    if (!json.is_string())
        return {};
    const std::string& text = json.get_ref<const std::string&>();
    if (const auto number = NumberIn<int64_t>(text))
        return number;
    const auto number = NumberIn<double>(text); // "3.0", "1e3"
    return number ? Whole(*number) : std::nullopt;
}

template <class T>
std::optional<T> ToFraction(const Json& json)
{
    std::optional<T> number;
    if (json.is_string())
        number = NumberIn<T>(json.get_ref<const std::string&>());
    else if (json.is_number())
        number = static_cast<T>(json.get<double>());
    if (number && !std::isfinite(*number))
        return {};
    return number;
}

std::optional<int32_t> ToEnumerator(std::string_view text, std::span<const EnumName> names)
{
    for (const EnumName& each : names)
        if (each.name == text)
            return each.value;
    for (const EnumName& each : names)
        if (LooselyEqual(each.name, text))
            return each.value;
    return {};
}

template <class T, class From>
bool Store(void* value, const std::optional<From>& number)
{
    if (number)
        *static_cast<T*>(value) = static_cast<T>(*number);
    return number.has_value();
}

// A list of named values may also be written as an object, name to value.
bool IsOfPairs(const TypeInfo& list)
{
    const TypeInfo& element = *list.element();
    return element.kind == TypeInfo::Kind::Struct && element.fields().size() == 2 &&
           element.fields()[0].type->kind == TypeInfo::Kind::String;
}

std::string_view KindOf(const Json& json)
{
    switch (json.type()) {
    case Json::value_t::object: return "an object";
    case Json::value_t::array: return "a list";
    case Json::value_t::string: return LooksLikeNumber(json.get_ref<const std::string&>()) ? "a number" : "a text";
    case Json::value_t::boolean: return "true or false";
    default: return "a number";
    }
}

std::string_view Wanted(const TypeInfo& type)
{
    switch (type.kind) {
    case TypeInfo::Kind::Bool: return "true or false";
    case TypeInfo::Kind::Int32:
    case TypeInfo::Kind::Int64: return type.names ? "an enumerator" : "a whole number";
    case TypeInfo::Kind::Float:
    case TypeInfo::Kind::Double: return "a number";
    case TypeInfo::Kind::String:
    case TypeInfo::Kind::Text: return "a text";
    case TypeInfo::Kind::List: return IsOfPairs(type) ? "an object" : "a list";
    case TypeInfo::Kind::Struct: return &type == TypeOf<Color>() ? "a colour" : "an object";
    default: return "a reference";
    }
}
} // namespace

const Field* FindField(std::span<const Field> fields, std::string_view name, size_t& next)
{
    if (next < fields.size() && fields[next].name == name)
        return &fields[next++];
    if (fields.empty())
        return nullptr;
    thread_local std::unordered_map<const Field*, FieldNames> known;
    const Field* field = known.try_emplace(fields.data(), fields).first->second.Find(name);
    if (field)
        next = field - fields.data() + 1;
    return field;
}

std::string Quoted(std::string_view text)
{
    constexpr size_t Most = 60;
    return Json(std::string(text.substr(0, Most))).dump(-1, ' ', false, Json::error_handler_t::replace) +
           (text.size() > Most ? "…" : "");
}

std::string PlaceInTree(const Object& object, const SceneObject* root)
{
    const auto* component = dynamic_cast<const Component*>(&object);
    const auto* sceneObject = component ? component->object : dynamic_cast<const SceneObject*>(&object);
    if (!sceneObject)
        return {};
    std::string path;
    const Transform* at = sceneObject->transform;
    for (; at->Parent() && at->object != root; at = at->Parent())
        path = path.empty() ? at->object->name : at->object->name + "/" + path;
    return root && at->object != root ? "" : "#" + path;
}

JsonReader::~JsonReader()
{
    if (!m_problems && m_count > MostLogged)
        Log::Warning("{}{} more problems", m_file.empty() ? "" : m_file + ": ", m_count - MostLogged);
}

std::string JsonReader::Way() const
{
    std::string way;
    for (const Inside* at = m_inside; at; at = at->m_above) {
        if (!at->m_isEntry && at->m_name.empty())
            continue;
        const std::string step = at->m_isEntry ? fmt::format("[{}]", at->m_entry) : std::string(at->m_name);
        way = way.empty() || way.starts_with('[') ? step + way : step + "." + way;
    }
    return way;
}

void JsonReader::Tell(std::string_view problem)
{
    if (++m_count > MostLogged && !m_problems)
        return;
    std::string line = m_record && !m_problems ? std::string(Lists::ReadableName(*m_record)) : m_file;
    if (const std::string way = Way(); !way.empty())
        line += (line.empty() ? "" : ": ") + way;
    line += (line.empty() ? "" : ": ") + std::string(problem);
    if (m_problems)
        m_problems->push_back(std::move(line));
    else
        Log::Warning("{}", line);
}

bool JsonReader::Read(void* value, const TypeInfo& type, const Json& json)
{
    bool fits = false;
    switch (type.kind) {
    case TypeInfo::Kind::String:
        // Whole numbers too, since ParseJson hands over fractions as texts.
        if (json.is_null())
            static_cast<std::string*>(value)->clear();
        else if (json.is_string())
            *static_cast<std::string*>(value) = json.get_ref<const std::string&>();
        else if (json.is_number())
            *static_cast<std::string*>(value) = json.dump();
        fits = !json.is_boolean() && !json.is_structured();
        break;
    case TypeInfo::Kind::Text:
        if (json.is_null())
            return true;
        if (json.is_string())
            fits = type.parse(value, json.get_ref<const std::string&>());
        else if (json.is_number())
            fits = type.parse(value, json.dump());
        break;
    case TypeInfo::Kind::List:
        if (json.is_object() && IsOfPairs(type))
            return ReadPairs(value, type, json);
        if (!json.is_null() && !json.is_array())
            break;
        return ReadList(value, type, json);
    case TypeInfo::Kind::Optional: {
        if (json.is_null()) {
            type.resize(value, 0);
            return true;
        }
        const bool wasEmpty = type.count(value) == 0;
        if (wasEmpty)
            type.resize(value, 1);
        fits = Read(type.at(value, 0), *type.element(), json);
        if (wasEmpty && !fits)
            type.resize(value, 0);
        return fits;
    }
    case TypeInfo::Kind::Struct:
        if (json.is_null())
            return true;
        fits = ReadRecord(value, type, json);
        break;
    case TypeInfo::Kind::Ref:
    case TypeInfo::Kind::Child:
        if (json.is_null())
            return type.assign(value, nullptr);
        if (!json.is_string())
            break;
        ReadReference(value, type, json.get_ref<const std::string&>());
        return true;
    default:
        if (json.is_null())
            return true;
        fits = ReadNumber(value, type, json);
        break;
    }
    // Texts of unknown content stay out of the message: it may be a token.
    if (!fits && json.is_string() && type.names)
        Tell(Quoted(json.get_ref<const std::string&>()) + " is none of its enumerators");
    else if (!fits &&
             (KindOf(json) == Wanted(type) || (json.is_number_integer() && type.kind <= TypeInfo::Kind::Double)))
        Tell(fmt::format("{} that it can't hold", KindOf(json)));
    else if (!fits)
        Tell(fmt::format("{} where {} belongs", KindOf(json), Wanted(type)));
    return fits;
}

bool JsonReader::ReadNumber(void* value, const TypeInfo& type, const Json& json)
{
    switch (type.kind) {
    case TypeInfo::Kind::Bool: {
        if (json.is_boolean())
            return Store<bool>(value, std::optional(json.get<bool>()));
        const auto number = ToInteger(json);
        return number && (*number == 0 || *number == 1) && Store<bool>(value, number);
    }
    case TypeInfo::Kind::Int32: {
        if (type.names && json.is_string())
            if (const auto enumerator = ToEnumerator(json.get_ref<const std::string&>(), type.names()))
                return Store<int32_t>(value, enumerator);
        if (!type.names && json.is_array())
            return ReadMask(*static_cast<int32_t*>(value), json);
        const auto number = ToInteger(json);
        return number == std::clamp<int64_t>(number.value_or(0), INT32_MIN, INT32_MAX) && Store<int32_t>(value, number);
    }
    case TypeInfo::Kind::Int64: return Store<int64_t>(value, ToInteger(json));
    case TypeInfo::Kind::Float: return Store<float>(value, ToFraction<float>(json));
    default: return Store<double>(value, ToFraction<double>(json));
    }
}

bool JsonReader::ReadList(void* list, const TypeInfo& type, const Json& json)
{
    type.resize(list, 0);
    const bool isFixed = type.count(list) > 0; // an array: what doesn't fit keeps its place
    type.resize(list, json.size());
    const size_t room = type.count(list);
    size_t taken = 0;
    for (size_t i = 0; i < json.size(); ++i) {
        if (taken == room) {
            Tell(fmt::format("{} entries where {} have room", json.size(), room));
            break;
        }
        const Inside inside(*this, i);
        if (Read(type.at(list, taken), *type.element(), json[i]) || isFixed)
            ++taken;
    }
    if (taken < room)
        type.resize(list, taken);
    return true;
}

bool JsonReader::ReadPairs(void* list, const TypeInfo& type, const Json& json)
{
    const std::span<const Field> pair = type.element()->fields();
    type.resize(list, 0);
    type.resize(list, json.size());
    size_t i = 0;
    for (const auto& [name, value] : json.get_ref<const Json::object_t&>()) {
        if (i == type.count(list))
            break; // of an array
        char* entry = static_cast<char*>(type.at(list, i++));
        *reinterpret_cast<std::string*>(entry + pair[0].offset) = name;
        const Inside inside(*this, name);
        Read(entry + pair[1].offset, *pair[1].type, value);
    }
    return true;
}

bool JsonReader::ReadRecord(void* record, const TypeInfo& type, const Json& json)
{
    const std::span<const Field> fields = type.fields();
    if (json.is_object()) {
        size_t next = 0;
        for (const auto& [name, value] : json.get_ref<const Json::object_t&>())
            ReadMember(record, fields, name, value, next);
        return true;
    }
    const bool isVec4 = &type == TypeOf<Vec4>(); // a material and a tween keep numbers and colours in one, too
    if (json.is_string() && (isVec4 || &type == TypeOf<Color>())) {
        if (const auto color = palette::Parse(json.get_ref<const std::string&>())) {
            const float parts[] = {color->r, color->g, color->b, color->a};
            std::memcpy(record, parts, sizeof(parts));
            return true;
        }
    }
    if (isVec4 && !json.is_array())
        return ReadNumber(record, *fields[0].type, json);
    if (!json.is_array())
        return false;
    if (fields.size() == 1 && fields[0].type->kind == TypeInfo::Kind::List) // a curve is written as its keys
        return Read(static_cast<char*>(record) + fields[0].offset, *fields[0].type, json);
    if (json.size() > fields.size())
        Tell(fmt::format("{} values where {} have room", json.size(), fields.size()));
    for (size_t i = 0; i < std::min(json.size(), fields.size()); ++i) {
        const Inside inside(*this, fields[i].name);
        Read(static_cast<char*>(record) + fields[i].offset, *fields[i].type, json[i]);
    }
    return true;
}

void JsonReader::ReadMember(void* record, std::span<const Field> fields, std::string_view name, const Json& json,
                            size_t& next)
{
    const Field* field = FindField(fields, name, next);
    if (!field) {
        if (!m_allowsUnknown)
            Tell("no member " + Quoted(name));
        return;
    }
    const Inside inside(*this, field->name);
    Read(static_cast<char*>(record) + field->offset, *field->type, json);
}

void JsonReader::ReadReference(void* ref, const TypeInfo& type, std::string_view path)
{
    Object* target = path.starts_with('@') ? FindAsset(path.substr(1), type) : nullptr;
    if (target && type.assign(ref, target))
        return;
    Tell(path.starts_with('#') ? Quoted(path) + " stands outside of a tree" : Quoted(path) + " leads nowhere");
}

std::optional<Value> JsonReader::ReadCall(void* call, std::span<const Field> fields, const Json& json)
{
    std::optional<Value> argument;
    size_t next = 0;
    for (const auto& [name, value] : json.get_ref<const Json::object_t&>()) {
        if (name != "argument") {
            ReadMember(call, fields, name, value, next);
            continue;
        }
        const Inside inside(*this, name);
        argument = ReadArgument(value);
    }
    return argument;
}

Value JsonReader::ReadArgument(const Json& json)
{
    if (json.is_null())
        return {};
    if (json.is_boolean())
        return json.get<bool>();
    if (json.is_string())
        return json.get<std::string>(); // also a number with a fraction: the method converts it
    if (json.is_number_float())
        return json.get<float>();
    int32_t number = 0;
    return Read(number, json) ? Value(number) : Value();
}

Json JsonWriter::Write(const void* value, const TypeInfo& type) const
{
    switch (type.kind) {
    case TypeInfo::Kind::Bool: return *static_cast<const bool*>(value);
    case TypeInfo::Kind::Int32: {
        const int32_t number = *static_cast<const int32_t*>(value);
        if (type.names)
            for (const EnumName& each : type.names())
                if (each.value == number)
                    return std::string(each.name);
        return number;
    }
    case TypeInfo::Kind::Int64: return *static_cast<const int64_t*>(value);
    case TypeInfo::Kind::Float: { // as a double that prints no more digits than the float has
        const float number = *static_cast<const float*>(value);
        char text[32];
        const auto [end, error] = std::to_chars(text, std::end(text), number);
        double same = number;
        if (std::isfinite(number))
            std::from_chars(text, end, same);
        return same;
    }
    case TypeInfo::Kind::Double: return *static_cast<const double*>(value);
    case TypeInfo::Kind::String: return *static_cast<const std::string*>(value);
    case TypeInfo::Kind::Text: return type.print(value);
    case TypeInfo::Kind::Optional:
        return type.count(value) ? Write(type.at(const_cast<void*>(value), 0), *type.element()) : Json();
    case TypeInfo::Kind::List: {
        Json list = Json::array();
        for (size_t i = 0, count = type.count(value); i < count; ++i)
            list.push_back(Write(type.at(const_cast<void*>(value), i), *type.element()));
        return list;
    }
    case TypeInfo::Kind::Struct: return WriteRecord(value, type);
    default: {
        const Object* target = type.target(value);
        return target ? WriteReference(*target) : Json();
    }
    }
}

Json JsonWriter::WriteRecord(const void* record, const TypeInfo& type) const
{
    Json written = Json::object();
    auto& members = written.get_ref<Json::object_t&>();
    for (const Field& field : type.fields()) {
        const void* value = static_cast<const char*>(record) + field.offset;
        if (field.type->kind == TypeInfo::Kind::Optional && field.type->count(value) == 0)
            continue;
        members.emplace_back(std::string(field.name), Write(value, *field.type));
    }
    return written;
}

Json JsonWriter::WriteReference(const Object& target) const
{
    // An asset that is a template is known by its root; references to one go to a component on it, too.
    const auto* component = dynamic_cast<const Component*>(&target);
    const std::string asset = PathOf(component && component->object ? *component->object : target);
    if (!asset.empty())
        return "@" + asset;
    const std::string place = PlaceInTree(target);
    return place.empty() ? std::string(Lists::ReadableName(typeid(target))) : place;
}

namespace {
// Walks over a text and leaves behind how far it came.
struct Walk {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;
    const char* at;
    const char** reached;

    reference operator*() const { return *at; }

    Walk& operator++()
    {
        *reached = ++at;
        return *this;
    }

    bool operator==(const Walk& other) const { return at == other.at; }
};

enum class Fractions { AsTexts, AsDoubles };

// Builds the value that ParseJson returns. Depth is bounded: what reads it goes down by recursion.
class JsonBuilder {
public:
    JsonBuilder(std::string_view text, Fractions fractions)
        : m_text(text), m_reached(text.data()), m_fractions(fractions)
    {
        // The parser would take a NUL byte for the end of the text, and never look at what follows.
        if (const size_t nul = text.find('\0'); nul != text.npos) {
            m_reached += nul;
            Fail("a NUL byte");
        }
        Json::sax_parse(Walk{text.data(), &m_reached}, Walk{text.data() + text.size(), &m_reached}, this,
                        Json::input_format_t::json, true, true);
    }

    static constexpr size_t Deepest = 500;
    Json result;

    bool null() { return Add(nullptr); }

    bool boolean(bool value) { return Add(value); }

    bool number_integer(int64_t value) { return Add(value); }

    bool number_unsigned(uint64_t value) { return Add(value); }

    bool number_float(double value, const std::string& text)
    {
        return m_fractions == Fractions::AsTexts ? Add(text) : Add(value);
    }

    bool string(std::string& text) { return Add(std::move(text)); }

    bool binary(Json::binary_t&) { return false; }

    bool key(std::string& name)
    {
        m_open.back().names.push_back(std::move(name));
        return true;
    }

    bool start_object(size_t) { return Open(); }

    bool start_array(size_t) { return Open(); }

    bool end_object() { return Add(MakeObject(Close())); }

    bool end_array() { return Add(Close().values); }

    bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& error)
    {
        // "[…] parse error at line 3, column 5: reason; last read: 'text'": the text may be a secret, or the whole
        // body.
        std::string_view text = error.what();
        const size_t place = text.find("line ");
        if (place == text.npos)
            Fail("a number beyond all bounds");
        text.remove_prefix(place);
        throw std::runtime_error(std::string(text.substr(0, text.find("; last read"))));
    }

private:
    // A list or an object whose end is still to come. An object is made only when its size is known, because a Json
    // object that grows copies its members with everything inside them.
    struct Level {
        std::vector<std::string> names; // empty for a list
        Json::array_t values;
    };

    [[noreturn]] void Fail(std::string_view reason) const
    {
        throw std::runtime_error(fmt::format("line {}: {}", std::count(m_text.data(), m_reached, '\n') + 1, reason));
    }

    bool Add(Json value)
    {
        if (m_open.empty())
            result = std::move(value);
        else
            m_open.back().values.push_back(std::move(value));
        return true;
    }

    bool Open()
    {
        if (m_open.size() == Deepest)
            Fail(fmt::format("more than {} levels inside each other", Deepest));
        m_open.emplace_back();
        return true;
    }

    Level Close()
    {
        Level level = std::move(m_open.back());
        m_open.pop_back();
        return level;
    }

    // Of members with the same name the last one counts.
    Json MakeObject(Level level)
    {
        const std::vector<bool> isRepeated = FindRepeatedLater(level.names);
        Json object = Json::object();
        auto& members = object.get_ref<Json::object_t&>();
        members.reserve(level.names.size());
        for (size_t i = 0; i < level.names.size(); ++i)
            if (!isRepeated[i])
                members.emplace_back(std::move(level.names[i]), std::move(level.values[i]));
        return object;
    }

    std::vector<bool> FindRepeatedLater(const std::vector<std::string>& names)
    {
        m_sortedNames.clear();
        for (const std::string& name : names)
            m_sortedNames.emplace_back(name, m_sortedNames.size());
        std::ranges::sort(m_sortedNames);
        std::vector<bool> isRepeated(names.size());
        for (size_t i = 1; i < m_sortedNames.size(); ++i)
            if (m_sortedNames[i - 1].first == m_sortedNames[i].first)
                isRepeated[m_sortedNames[i - 1].second] = true;
        return isRepeated;
    }

    std::string_view m_text;
    const char* m_reached;
    Fractions m_fractions;
    std::vector<Level> m_open;

    // The names of one object with their places. It is a member only to keep its memory.
    std::vector<std::pair<std::string_view, size_t>> m_sortedNames;
};
} // namespace

Json ParseJsonWithDoubles(std::string_view text)
{
    return std::move(JsonBuilder(text, Fractions::AsDoubles).result);
}
} // namespace internal

bool ReadJson(void* value, const TypeInfo& type, const Json& json, std::vector<std::string>* problems)
{
    internal::JsonReader reader(problems);
    reader.m_allowsUnknown = !problems;
    reader.m_record = type.name;
    reader.Read(value, type, json);
    return !reader.FoundProblems();
}

Json WriteJson(const void* value, const TypeInfo& type)
{
    return internal::JsonWriter().Write(value, type);
}

Json ParseJson(std::string_view text)
{
    return std::move(internal::JsonBuilder(text, internal::Fractions::AsTexts).result);
}
} // namespace engine
