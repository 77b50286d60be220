#pragma once
#include "engine/base/Object.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <limits>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <variant>
#include <vector>

#include <nlohmann/json_fwd.hpp>

namespace engine {
using Json = nlohmann::ordered_json;

struct Field;
struct ClassInfo;

namespace internal {
struct RunningList;
}

struct EnumName {
    std::string_view name;
    int32_t value;
};

// What the generic readers and writers know of a type.
struct TypeInfo {
    enum class Kind : uint8_t {
        Bool,
        Int32,
        Int64,
        Float,
        Double,
        String,
        List,
        Struct,
        Ref,
        Child,
        Optional,
        Text
    } kind;
    uint32_t size = 0;
    void (*copy)(void* to, const void* from) = nullptr;
    std::span<const Field> (*fields)() = nullptr; // Struct, with the next
    const std::type_info* name = nullptr;
    const TypeInfo* (*element)() = nullptr; // List, with the next three
    void (*resize)(void* list, size_t count) = nullptr;
    size_t (*count)(const void* list) = nullptr;
    void* (*at)(void* list, size_t index) = nullptr;
    Object* (*target)(const void* ref) = nullptr;        // Ref and Child, with the next
    bool (*assign)(void* ref, Object* object) = nullptr; // false when it is of another type
    const ClassInfo& (*part)() = nullptr;                // Child: what to make
    bool (*parse)(void* value,
                  std::string_view text) = nullptr; // Text: a value that is written as one text, with the next
    std::string (*print)(const void* value) = nullptr;
    std::span<const EnumName> (*names)() = nullptr; // Int32: of an enumeration that has NAMES
};

struct Field {
    std::string_view name;
    int32_t number = 0; // of protobuf, 0 = none
    uint32_t offset = 0;
    const TypeInfo* type = nullptr;
};

using Value = std::variant<std::monostate, bool, int32_t, float, std::string, Object*>;

struct Method {
    std::string_view name, part;                                    // part: the widget whose event calls it, or empty
    void (*call)(Component& self, const Value& argument) = nullptr; // converts the argument, or leaves it out
};

// A component class as templates, plain layouts and test automation see it, with all that its bases list.
struct ClassInfo {
    std::string_view name;
    std::vector<Field> fields;
    std::vector<Method> methods;
    Component* (*create)() = nullptr; // null for an abstract class
    int32_t stepOrder = 0;

    enum Hook : uint32_t { FixedStep = 1, Frame = 2, LateFrame = 4, Started = 8, Overlay = 16 };

    uint32_t hooks = 0; // those that the class overrides: the others are never called
    mutable const std::vector<internal::RunningList*>* lists = nullptr; // for its running components; see Component.cpp
    std::vector<std::string_view> templates;                            // that REGISTER ties to it
    std::vector<Field> references; // those of the fields that hold object references somewhere
    static const ClassInfo* Find(std::string_view name);
    static const ClassInfo& Of(const Component& component);
    static const ClassInfo* FindForTemplate(std::string_view name); // whose REGISTER names it, in any letter case
    static std::vector<const ClassInfo*> All();                     // those that files can name
};
template <class T>
struct TypeInfoOf;

template <class T>
constexpr const TypeInfo* TypeOf()
{
    return &TypeInfoOf<T>::info;
}
template <class T>
const ClassInfo& ClassOf();

// What the macros and tables below are made of. A friend of every class with a list: lists may be private.
struct Lists {
    template <class T>
    static constexpr bool HasFields = requires { typename T::FieldsOwner; };

    // Whether no member of a plain value is missing in its list of N: it would silently fall out of comparisons and
    // files.
    struct Any {
        template <class T>
        operator T() const;
    };

    template <class T, size_t... I>
    static constexpr bool Takes(std::index_sequence<I...>)
    {
        return requires { T{((void)I, Any{})...}; };
    }

    template <class T, size_t N>
    static constexpr bool IsWhole()
    {
        if constexpr (std::is_aggregate_v<T>)
            return !Takes<T>(std::make_index_sequence<N + 1>());
        else
            return true;
    }

    template <class T>
    struct Owner {
        using Type = typename T::FieldsOwner;
    };

    template <class T>
    static std::span<const Field> Fields()
    {
        return T::fieldList();
    }

    template <class T>
    static const ClassInfo& Class()
    {
        return T::classInfo();
    }

    template <class T>
    static void Copy(void* to, const void* from)
    {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }

    template <class L>
    static size_t Count(const void* list)
    {
        return static_cast<const L*>(list)->size();
    }

    template <class L>
    static void* At(void* list, size_t index)
    {
        return &(*static_cast<L*>(list))[index];
    }

    template <class L>
    static void Resize(void* list, size_t count)
    {
        if constexpr (requires(L& l) { l.resize(count); })
            static_cast<L*>(list)->resize(count);
    }

    template <class T>
    static Object* Target(const void* ref)
    {
        static_assert(
            requires { sizeof(T); },
            "a list holds a reference to this class: the source with its REGISTER includes its header");
        if constexpr (std::is_base_of_v<Object, T>)
            return static_cast<const Ref<T>*>(ref)->Get();
        else
            return dynamic_cast<Object*>(static_cast<const Ref<T>*>(ref)->Get());
    }

    template <class Handle, class T>
    static bool Assign(void* ref, Object* object)
    {
        T* target = dynamic_cast<T*>(object);
        if (object && !target)
            return false;
        *static_cast<Handle*>(ref) = Handle(target);
        return true;
    }

    // Where a B lies in a C: not at its start when the class names an interface first.
    template <class C, class B>
    static uint32_t OffsetOf()
    {
        constexpr uintptr_t anywhere = 0x10000;
        return reinterpret_cast<uintptr_t>(static_cast<B*>(reinterpret_cast<C*>(anywhere))) - anywhere;
    }

    static std::vector<Field> Join(std::span<const Field> base, uint32_t offset, std::span<const Field> own);

    template <class T>
    static void AddMethods(std::vector<Method>& all)
    {
        if constexpr (requires { typename T::FieldsBase; })
            AddMethods<typename T::FieldsBase>(all);
        if constexpr (requires { typename T::MethodsOwner; })
            static_assert(std::is_base_of_v<typename T::MethodsOwner, T>, "METHODS names another class");
        if constexpr (requires { requires std::is_same_v<typename T::MethodsOwner, T>; })
            for (const Method& method : T::methodList())
                all.push_back(method);
    }

    template <class T>
    static ClassInfo Make(std::string_view name, std::span<const Field> fields,
                          std::vector<std::string_view> templates = {})
    {
        Component* (*create)() = nullptr;
        int32_t stepOrder = 0;
        if constexpr (std::is_default_constructible_v<T>)
            create = []() -> Component* { return new T; };
        if constexpr (requires { T::StepOrder; })
            stepOrder = T::StepOrder;
        Remember(typeid(T), ClassOf<T>);
        ClassInfo info = Make(name, fields, AddMethods<T>, create, stepOrder);
        info.templates = std::move(templates);
        info.hooks = Hooks<T>();
        return info;
    }

    // One that can't be looked at counts as overridden.
    template <class T>
    static constexpr uint32_t Hooks()
    {
        using Unchanged = void (Component::*)();
        uint32_t hooks = 0;
        if constexpr (!requires { requires std::is_same_v<decltype(&T::OnFixedStep), Unchanged>; })
            hooks |= ClassInfo::FixedStep;
        if constexpr (!requires { requires std::is_same_v<decltype(&T::OnFrame), Unchanged>; })
            hooks |= ClassInfo::Frame;
        if constexpr (!requires { requires std::is_same_v<decltype(&T::OnLateFrame), Unchanged>; })
            hooks |= ClassInfo::LateFrame;
        if constexpr (!requires { requires std::is_same_v<decltype(&T::OnStarted), Unchanged>; })
            hooks |= ClassInfo::Started;
        if constexpr (!requires { requires std::is_same_v<decltype(&T::OnOverlay), Unchanged>; })
            hooks |= ClassInfo::Overlay;
        return hooks;
    }

    static ClassInfo Make(std::string_view name, std::span<const Field> fields,
                          void (*addMethods)(std::vector<Method>&), Component* (*create)(), int32_t stepOrder);
    static bool Register(const ClassInfo& (*info)(), std::string_view name,
                         std::initializer_list<std::string_view> templates);
    static void Remember(const std::type_info& type, const ClassInfo& (*info)()); // for ClassInfo::Of
    static std::string_view ReadableName(const std::type_info& type);             // without the engine's namespace

    static double NumberIn(std::string_view text); // 0 when there is none

    template <class T>
    static T Fit(double number) // no conversion beyond the range of T
    {
        if constexpr (!std::is_integral_v<T> || std::is_same_v<T, bool>)
            return static_cast<T>(number);
        else if (!(number > static_cast<double>(std::numeric_limits<T>::min())))
            return number == number ? std::numeric_limits<T>::min() : T{};
        else if (number >= static_cast<double>(std::numeric_limits<T>::max()))
            return std::numeric_limits<T>::max();
        else
            return static_cast<T>(number);
    }

    template <class T>
    static T Convert(const Value& value)
    {
        if constexpr (std::is_pointer_v<T>) {
            auto object = std::get_if<Object*>(&value);
            return object ? dynamic_cast<T>(*object) : nullptr;
        } else if constexpr (std::is_enum_v<T>) {
            if constexpr (requires { NamesOf(T{}); })
                if (auto name = std::get_if<std::string>(&value))
                    for (const EnumName& each : NamesOf(T{}))
                        if (each.name == *name)
                            return static_cast<T>(each.value);
            return static_cast<T>(Convert<int32_t>(value));
        } else {
            return std::visit(
                [](const auto& held) -> T {
                    using Held = std::decay_t<decltype(held)>;
                    if constexpr (std::is_pointer_v<Held> || std::is_same_v<Held, std::monostate>)
                        return T{};
                    else if constexpr (std::is_same_v<Held, std::string> && std::is_arithmetic_v<T>)
                        return Fit<T>(NumberIn(held));
                    else if constexpr (std::is_same_v<Held, float> && std::is_integral_v<T>)
                        return Fit<T>(held);
                    else if constexpr (std::is_convertible_v<Held, T>)
                        return static_cast<T>(held);
                    else
                        return std::to_string(held);
                },
                value);
        }
    }

    template <class C, class B, class R, class... A>
    static void Call(Component& self, R (B::*method)(A...), const Value& value)
    {
        static_assert(sizeof...(A) <= 1, "a method that is called by name takes one argument at most");
        (static_cast<C&>(self).*method)(Convert<std::decay_t<A>>(value)...);
    }
};

template <class T, TypeInfo::Kind K>
struct Scalar {
    static constexpr TypeInfo info{.kind = K, .size = sizeof(T), .copy = Lists::Copy<T>};
};

template <>
struct TypeInfoOf<bool> : Scalar<bool, TypeInfo::Kind::Bool> {};

template <>
struct TypeInfoOf<int32_t> : Scalar<int32_t, TypeInfo::Kind::Int32> {};

template <>
struct TypeInfoOf<int64_t> : Scalar<int64_t, TypeInfo::Kind::Int64> {};

template <>
struct TypeInfoOf<float> : Scalar<float, TypeInfo::Kind::Float> {};

template <>
struct TypeInfoOf<double> : Scalar<double, TypeInfo::Kind::Double> {};

template <>
struct TypeInfoOf<std::string> : Scalar<std::string, TypeInfo::Kind::String> {};

template <class E>
constexpr auto NamesFunction() -> std::span<const EnumName> (*)()
{
    if constexpr (requires { NamesOf(E{}); })
        return [] { return NamesOf(E{}); };
    else
        return nullptr;
}

template <class E>
    requires std::is_enum_v<E>
struct TypeInfoOf<E> {
    static_assert(sizeof(E) == 4, "an enumeration in a list is an int32_t");
    static constexpr TypeInfo info{
        .kind = TypeInfo::Kind::Int32, .size = 4, .copy = Lists::Copy<E>, .names = NamesFunction<E>()};
};

template <class T>
    requires Lists::HasFields<T>
struct TypeInfoOf<T> {
    static constexpr TypeInfo info{.kind = TypeInfo::Kind::Struct,
                                   .size = sizeof(T),
                                   .copy = Lists::Copy<T>,
                                   .fields = Lists::Fields<T>,
                                   .name = &typeid(T)};
};

template <class L, class T>
struct ListInfo {
    static_assert(!std::is_same_v<L, std::vector<bool>>, "its elements have no address");
    static constexpr TypeInfo info{.kind = TypeInfo::Kind::List,
                                   .size = sizeof(L),
                                   .copy = Lists::Copy<L>,
                                   .element = TypeOf<T>,
                                   .resize = Lists::Resize<L>,
                                   .count = Lists::Count<L>,
                                   .at = Lists::At<L>};
};

template <class T>
struct TypeInfoOf<std::vector<T>> : ListInfo<std::vector<T>, T> {};

template <class T, size_t N>
struct TypeInfoOf<std::array<T, N>> : ListInfo<std::array<T, N>, T> {};

// At most one element; none is JSON's null, or left out.
template <class T>
struct TypeInfoOf<std::optional<T>> {
    using O = std::optional<T>;

    static void Resize(void* o, size_t count)
    {
        if (count)
            static_cast<O*>(o)->emplace();
        else
            static_cast<O*>(o)->reset();
    }

    static size_t Count(const void* o) { return static_cast<const O*>(o)->has_value(); }

    static void* At(void* o, size_t) { return &**static_cast<O*>(o); }

    static constexpr TypeInfo info{.kind = TypeInfo::Kind::Optional,
                                   .size = sizeof(O),
                                   .copy = Lists::Copy<O>,
                                   .element = TypeOf<T>,
                                   .resize = Resize,
                                   .count = Count,
                                   .at = At};
};

// A class with `static std::optional<T> Parse(std::string_view)` and `std::string ToString() const`: exact decimals,
// bytes.
template <class T>
    requires requires(const T& t) {
        T::Parse(std::string_view());
        t.ToString();
    }
struct TypeInfoOf<T> {
    static bool Parse(void* value, std::string_view text)
    {
        auto read = T::Parse(text);
        if (read)
            *static_cast<T*>(value) = *read;
        return read.has_value();
    }

    static std::string Print(const void* value) { return static_cast<const T*>(value)->ToString(); }

    static constexpr TypeInfo info{
        .kind = TypeInfo::Kind::Text, .size = sizeof(T), .copy = Lists::Copy<T>, .parse = Parse, .print = Print};
};

template <class T>
struct TypeInfoOf<Ref<T>> {
    static constexpr TypeInfo info{.kind = TypeInfo::Kind::Ref,
                                   .size = sizeof(Ref<T>),
                                   .copy = Lists::Copy<Ref<T>>,
                                   .target = Lists::Target<T>,
                                   .assign = Lists::Assign<Ref<T>, T>};
};

// Component itself has FIELDS(Component) and a classInfo() without anything. Offsets count from the start of the whole
// object, dynamic_cast<void*>(component): an interface may stand before the Component.
template <class T>
const ClassInfo& ClassOf()
{
    using Owner = typename Lists::Owner<T>::Type;
    if constexpr (std::is_same_v<Owner, T>) {
        return Lists::Class<T>();
    } else { // without a list of its own: that of its base
        static const ClassInfo info = Lists::Make<T>(
            Lists::ReadableName(typeid(T)), Lists::Join(ClassOf<Owner>().fields, Lists::OffsetOf<T, Owner>(), {}));
        return info;
    }
}

// Stores what fits; null empties texts, lists, optionals and references and leaves other members as they are. A number
// in text form fits a number, a whole one an integer, 0 and 1 a bool. The rest is told in `problems`, else in the log,
// and makes it false: read into a fresh value where all or nothing counts. Names are found exactly, else ignoring
// letter case and _. Members that the type lacks count only where `problems` is given: servers may send more than we
// know.
bool ReadJson(void* value, const TypeInfo& type, const Json& json, std::vector<std::string>* problems = nullptr);

template <class T>
bool ReadJson(T& value, const Json& json, std::vector<std::string>* problems = nullptr)
{
    return ReadJson(&value, *TypeOf<T>(), json, problems);
}

// Floats with the digits that a float has; references as the target's asset path or place in its tree, else its class.
Json WriteJson(const void* value, const TypeInfo& type);

template <class T, class Written = Json>
Written WriteJson(const T& value)
{
    return WriteJson(&value, *TypeOf<T>());
}

// The first field in which they part, with both values; references compare as WriteJson writes them. Empty when equal.
std::string Difference(const void* a, const void* b, const TypeInfo& type);

template <class T>
std::string Difference(const T& a, const T& b)
{
    return Difference(&a, &b, *TypeOf<T>());
}

// A number with a fraction, an exponent or more than 64 bits stays as its text: money never passes through a double.
// Allows
// // comments. Throws with line and reason.
Json ParseJson(std::string_view text);
// Rows by the fields' numbers. Unknown ones are skipped by wire type; false when cut short or malformed.
bool ReadProtobuf(void* value, const TypeInfo& type, std::string_view bytes);
std::string WriteProtobuf(const void* value, const TypeInfo& type); // zero values are left out

// Of an enumeration that has NAMES; empty if unnamed.
template <class E>
std::string_view NameOf(E value)
{
    for (const EnumName& each : NamesOf(value))
        if (each.value == static_cast<int32_t>(value))
            return each.name;
    return {};
}

template <class E>
std::optional<E> FromName(std::string_view name)
{
    for (const EnumName& each : NamesOf(E{}))
        if (each.name == name)
            return static_cast<E>(each.value);
    return {};
}
} // namespace engine

// The lists are templates, so they are looked at only where they are used: a header may list a Ref to a class it only
// names.
#define FIELDS(C, ...)                                                                                        \
    friend struct ::engine::Lists;                                                                            \
    template <class D>                                                                                        \
        requires(!std::is_same_v<D, C>)                                                                       \
    friend C* nearestList(const C*, const D*)                                                                 \
    {                                                                                                         \
        return nullptr;                                                                                       \
    }                                                                                                         \
    using FieldsOwner = C;                                                                                    \
    template <class Self = C>                                                                                 \
    static std::span<const ::engine::Field> fieldList()                                                       \
    {                                                                                                         \
        static constexpr ::engine::Field own[] = {ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__){}};                  \
        static_assert(::engine::Lists::IsWhole<Self, std::size(own) - 1>(), "a member is missing in FIELDS"); \
        return {own, std::size(own) - 1};                                                                     \
    }
#define FIELDS_OF(C, Base, ...)                                                                              \
    friend struct ::engine::Lists;                                                                           \
    template <class D>                                                                                       \
        requires(!std::is_same_v<D, C>)                                                                      \
    friend C* nearestList(const C*, const D*)                                                                \
    {                                                                                                        \
        return nullptr;                                                                                      \
    }                                                                                                        \
    using FieldsOwner = C;                                                                                   \
    using FieldsBase = Base;                                                                                 \
    static const ::engine::ClassInfo& classInfo();                                                           \
    template <class Self = C>                                                                                \
    static std::span<const ::engine::Field> fieldList()                                                      \
    {                                                                                                        \
        static_assert(std::is_same_v<typename ::engine::Lists::Owner<FieldsBase>::Type*,                     \
                                     decltype(nearestList((const Self*)nullptr, (const Self*)nullptr))>,     \
                      "FIELDS_OF must name the nearest base that has a list");                               \
        static constexpr ::engine::Field own[] = {ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__){}};                 \
        static_assert(::engine::Lists::IsWhole<Self, std::size(own)>(), "a member is missing in FIELDS_OF"); \
        static const auto all =                                                                              \
            ::engine::Lists::Join(::engine::Lists::Fields<FieldsBase>(),                                     \
                                  ::engine::Lists::OffsetOf<Self, FieldsBase>(), {own, std::size(own) - 1}); \
        return all;                                                                                          \
    }
#define METHODS(C, ...)                                                                        \
    using MethodsOwner = C;                                                                    \
    template <class Self = C>                                                                  \
    static std::span<const ::engine::Method> methodList()                                      \
    {                                                                                          \
        static constexpr ::engine::Method own[] = {ENGINE_EACH(ENGINE_METHOD, __VA_ARGS__){}}; \
        return {own, std::size(own) - 1};                                                      \
    }
#define NAMES(E, ...)                                                                        \
    inline std::span<const ::engine::EnumName> NamesOf(E)                                    \
    {                                                                                        \
        using Self = E;                                                                      \
        static constexpr ::engine::EnumName own[] = {ENGINE_EACH(ENGINE_NAME, __VA_ARGS__)}; \
        return own;                                                                          \
    }
#define REGISTER(C, ...)                                                                                    \
    static_assert(std::is_same_v<::engine::Lists::Owner<C>::Type, C>, "its FIELDS_OF names another class"); \
    const ::engine::ClassInfo& C::classInfo()                                                               \
    {                                                                                                       \
        static const auto info = ::engine::Lists::Make<C>(#C, ::engine::Lists::Fields<C>(), {__VA_ARGS__}); \
        return info;                                                                                        \
    }                                                                                                       \
    static const bool ENGINE_JOIN(registered, __COUNTER__) =                                                \
        ::engine::Lists::Register(::engine::ClassOf<C>, #C, {__VA_ARGS__})

// An entry is a name or a pair: (3, m_ok), (OnClickClose, m_close).
#define ENGINE_FIELD(x) ENGINE_JOIN(ENGINE_FIELD_, ENGINE_IS_PAIR(x))(x)
#define ENGINE_FIELD_0(member) ENGINE_FIELD_ROW(0, member)
#define ENGINE_FIELD_1(pair) ENGINE_FIELD_ROW pair
#define ENGINE_FIELD_ROW(number, member) \
    ::engine::Field{#member, number, offsetof(Self, member), ::engine::TypeOf<decltype(Self::member)>()},
#define ENGINE_METHOD(x) ENGINE_JOIN(ENGINE_METHOD_, ENGINE_IS_PAIR(x))(x)
#define ENGINE_METHOD_0(method) ENGINE_METHOD_ROW(method, "")
#define ENGINE_METHOD_1(pair) ENGINE_METHOD_PART pair
#define ENGINE_METHOD_PART(method, part) ENGINE_METHOD_ROW(method, sizeof(Self::part) ? #part : "")
#define ENGINE_METHOD_ROW(method, part)                                                           \
    ::engine::Method{#method, part, [](::engine::Component& self, const ::engine::Value& value) { \
                         ::engine::Lists::Call<Self>(self, &Self::method, value);                 \
                     }},
#define ENGINE_NAME(name) ::engine::EnumName{#name, static_cast<int32_t>(Self::name)},
#define ENGINE_IS_PAIR(x) ENGINE_SECOND(ENGINE_PROBE x, 0, 0)
#define ENGINE_PROBE(...) ~, 1
#define ENGINE_SECOND(...) ENGINE_SECOND_(__VA_ARGS__)
#define ENGINE_SECOND_(a, b, ...) b
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)
#define ENGINE_JOIN_(a, b) a##b

// Row(x) for up to 300 entries: eight in one go, then again from the start. So the text is scanned 39 times; one by one
// it would be 341 times, 20 ms for every class in every source that includes it.
#define ENGINE_EACH(Row, ...) __VA_OPT__(ENGINE_SCAN(ENGINE_1(Row, __VA_ARGS__)))
#define ENGINE_1(Row, x, ...) Row(x) __VA_OPT__(ENGINE_2(Row, __VA_ARGS__))
#define ENGINE_2(Row, x, ...) Row(x) __VA_OPT__(ENGINE_3(Row, __VA_ARGS__))
#define ENGINE_3(Row, x, ...) Row(x) __VA_OPT__(ENGINE_4(Row, __VA_ARGS__))
#define ENGINE_4(Row, x, ...) Row(x) __VA_OPT__(ENGINE_5(Row, __VA_ARGS__))
#define ENGINE_5(Row, x, ...) Row(x) __VA_OPT__(ENGINE_6(Row, __VA_ARGS__))
#define ENGINE_6(Row, x, ...) Row(x) __VA_OPT__(ENGINE_7(Row, __VA_ARGS__))
#define ENGINE_7(Row, x, ...) Row(x) __VA_OPT__(ENGINE_8(Row, __VA_ARGS__))
#define ENGINE_8(Row, x, ...) Row(x) __VA_OPT__(ENGINE_AGAIN ENGINE_PARENS(Row, __VA_ARGS__))
#define ENGINE_AGAIN() ENGINE_1
#define ENGINE_PARENS ()
#define ENGINE_SCAN(...) ENGINE_SCAN9(ENGINE_SCAN9(ENGINE_SCAN9(__VA_ARGS__)))
#define ENGINE_SCAN9(...) ENGINE_SCAN3(ENGINE_SCAN3(ENGINE_SCAN3(__VA_ARGS__)))
#define ENGINE_SCAN3(...) ENGINE_SCAN1(ENGINE_SCAN1(ENGINE_SCAN1(__VA_ARGS__)))
#define ENGINE_SCAN1(...) __VA_ARGS__
