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

// Reflection: a class lists its members once, and the engine can then read, write, copy and compare them. Most code
// needs only the macros FIELDS, FIELDS_OF, METHODS, NAMES and REGISTER, and the functions from ReadJson on. Both are
// explained in the second half of this file.
namespace engine {
// Headers only name this type. A source that looks into a Json includes <nlohmann/json.hpp>, which is slow to compile.
using Json = nlohmann::ordered_json;

struct Field;
struct ClassInfo;

namespace internal {
struct RunningList;
}

// One enumerator that NAMES lists.
struct EnumName {
    std::string_view name;
    int32_t value;
};

// Describes a type to the generic readers and writers; TypeOf<T> returns it. Members that don't apply to the type's
// kind are null.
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

    uint32_t size = 0; // bytes

    // A Struct has its fields and its C++ type.
    std::span<const Field> (*fields)() = nullptr;
    const std::type_info* name = nullptr;

    // A List or an Optional gives access to its elements. `resize` does nothing to a std::array.
    const TypeInfo* (*element)() = nullptr;
    void (*resize)(void* list, size_t count) = nullptr;
    size_t (*count)(const void* list) = nullptr;
    void* (*at)(void* list, size_t index) = nullptr;

    // A Ref or a Child gives access to its target. `assign` returns false for an object of the wrong type.
    Object* (*target)(const void* ref) = nullptr;
    bool (*assign)(void* ref, Object* object) = nullptr;

    // A Child names the component class to create for it.
    const ClassInfo& (*part)() = nullptr;

    // A Text is a value that is written as one string. `parse` returns false for a malformed string.
    bool (*parse)(void* value, std::string_view text) = nullptr;
    std::string (*print)(const void* value) = nullptr;

    // An Int32 that is an enumeration with NAMES has its enumerators.
    std::span<const EnumName> (*names)() = nullptr;
};

// One member that FIELDS or FIELDS_OF lists.
struct Field {
    std::string_view name;

    // The protobuf field number in a record, or the nesting depth of a part in a component. Is 0 when none was given.
    int32_t number = 0;

    uint32_t offset = 0; // bytes from the start of the whole object
    const TypeInfo* type = nullptr;

    // Instantiate copies the members of components with this. Is null in a record.
    void (*copy)(void* to, const void* from) = nullptr;
};

// The argument of a method that is called by name. std::monostate stands for no argument.
using Value = std::variant<std::monostate, bool, int32_t, float, std::string, Object*>;

// One method that METHODS lists.
struct Method {
    std::string_view name;

    // The name of the field whose widget calls the method. Is empty when METHODS gives no pair.
    std::string_view part;

    // Converts the argument to the parameter's type and calls the method. A method without a parameter ignores it.
    void (*call)(Component& self, const Value& argument) = nullptr;
};

// Describes a component class, including all that its bases list, to templates, generated layouts and test automation.
// ClassOf<T> returns it, and it lives as long as the program.
struct ClassInfo {
    std::string_view name;
    std::vector<Field> fields;
    std::vector<Method> methods;

    // Is null for a class that is abstract or has no default constructor.
    Component* (*create)() = nullptr;

    int32_t stepOrder = 0;

    enum Hook : uint32_t { FixedStep = 1, Frame = 2, LateFrame = 4, Started = 8, Overlay = 16 };

    // A mask of the hooks that the class overrides. The engine doesn't call the others.
    uint32_t hooks = 0;

    // Caches which of the engine's lists a running component of this class joins.
    mutable const std::vector<internal::RunningList*>* lists = nullptr;

    // The template names that REGISTER ties to the class.
    std::vector<std::string_view> templates;

    // The subset of `fields` that holds a Ref or a Child at any depth.
    std::vector<Field> references;

    // Returns the class that REGISTER made known by this name, or null.
    static const ClassInfo* Find(std::string_view name);

    // Returns the component's actual class.
    static const ClassInfo& Of(const Component& component);

    // Returns the class whose REGISTER names this template, ignoring letter case, or null.
    static const ClassInfo* FindForTemplate(std::string_view name);

    // Returns all classes that have a REGISTER. Their order depends on the linker. Only tests call this.
    static std::vector<const ClassInfo*> All();
};

// Is specialised below for every type that FIELDS may list. An "incomplete type" error here means that a listed member
// has none of those types.
template <class T>
struct TypeInfoOf;

template <class T>
constexpr const TypeInfo* TypeOf()
{
    return &TypeInfoOf<T>::info;
}
template <class T>
const ClassInfo& ClassOf();

// The implementation of the macros and of TypeInfoOf; game code doesn't use it. It is a friend of every class that has
// FIELDS, so a list may be private.
struct Lists {
    template <class T>
    static constexpr bool HasFields = requires { typename T::FieldsOwner; };

    // Converts to any type, so that Takes can count the members of an aggregate.
    struct Any {
        template <class T>
        operator T() const;
    };

    // Is true when T can be initialised from as many values as there are indices.
    template <class T, size_t... I>
    static constexpr bool Takes(std::index_sequence<I...>)
    {
        return requires { T{((void)I, Any{})...}; };
    }

    // Is false when the aggregate T has more than N members. A member that is missing from the list would silently drop
    // out of comparisons and files.
    template <class T, size_t N>
    static constexpr bool IsWhole()
    {
        if constexpr (std::is_aggregate_v<T>)
            return !Takes<T>(std::make_index_sequence<N + 1>());
        else
            return true;
    }

    // Names the class whose list T uses: T itself, or its nearest base that has a list.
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

    template <bool IsInComponent, class T>
    static constexpr auto CopyOf() -> void (*)(void* to, const void* from)
    {
        if constexpr (IsInComponent)
            return Copy<T>;
        else
            return nullptr;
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

    // Returns the offset of the base B in the class C, which is not 0 when C derives from an interface first.
    template <class C, class B>
    static uint32_t OffsetOf()
    {
        constexpr uintptr_t anywhere = 0x10000;
        return reinterpret_cast<uintptr_t>(static_cast<B*>(reinterpret_cast<C*>(anywhere))) - anywhere;
    }

    // Returns the fields of a base, moved by `offset`, followed by the class's own fields.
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

    // Returns the mask of the hooks that T overrides. A hook that is private or overloaded counts as overridden.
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

    // Records the class of a C++ type for ClassInfo::Of.
    static void Remember(const std::type_info& type, const ClassInfo& (*info)());

    // Returns the demangled name of the type, without a leading "engine::".
    static std::string_view ReadableName(const std::type_info& type);

    // Returns the number at the start of the text, or 0 when there is none.
    static double NumberIn(std::string_view text);

    // Converts a number to T. For an integer type it clamps to the range of T, and NaN gives 0.
    template <class T>
    static T Fit(double number)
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

    // Converts the argument of a call by name to the parameter's type. What can't be converted gives T{}.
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
    static constexpr TypeInfo info{.kind = K, .size = sizeof(T)};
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
    static constexpr TypeInfo info{.kind = TypeInfo::Kind::Int32, .size = 4, .names = NamesFunction<E>()};
};

template <class T>
    requires Lists::HasFields<T>
struct TypeInfoOf<T> {
    static constexpr TypeInfo info{
        .kind = TypeInfo::Kind::Struct, .size = sizeof(T), .fields = Lists::Fields<T>, .name = &typeid(T)};
};

template <class L, class T>
struct ListInfo {
    static_assert(!std::is_same_v<L, std::vector<bool>>, "its elements have no address");
    static constexpr TypeInfo info{.kind = TypeInfo::Kind::List,
                                   .size = sizeof(L),
                                   .element = TypeOf<T>,
                                   .resize = Lists::Resize<L>,
                                   .count = Lists::Count<L>,
                                   .at = Lists::At<L>};
};

template <class T>
struct TypeInfoOf<std::vector<T>> : ListInfo<std::vector<T>, T> {};

template <class T, size_t N>
struct TypeInfoOf<std::array<T, N>> : ListInfo<std::array<T, N>, T> {};

// An optional is treated as a list of at most one element. In JSON an empty optional is null, or is left out.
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
                                   .element = TypeOf<T>,
                                   .resize = Resize,
                                   .count = Count,
                                   .at = At};
};

// A class with `static std::optional<T> Parse(std::string_view)` and `std::string ToString() const` is read and written
// as one string, as exact decimals are. Such a class must not have FIELDS too.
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

    static constexpr TypeInfo info{.kind = TypeInfo::Kind::Text, .size = sizeof(T), .parse = Parse, .print = Print};
};

template <class T>
struct TypeInfoOf<Ref<T>> {
    static constexpr TypeInfo info{.kind = TypeInfo::Kind::Ref,
                                   .size = sizeof(Ref<T>),
                                   .target = Lists::Target<T>,
                                   .assign = Lists::Assign<Ref<T>, T>};
};

// Returns the description of the component class T. Its field offsets count from the start of the whole object,
// `dynamic_cast<void*>(component)`, because an interface may come before the Component.
template <class T>
const ClassInfo& ClassOf()
{
    using Owner = typename Lists::Owner<T>::Type;
    if constexpr (std::is_same_v<Owner, T>) {
        return Lists::Class<T>();
    } else {
        // A class without a list of its own uses the list of its base.
        static const ClassInfo info = Lists::Make<T>(
            Lists::ReadableName(typeid(T)), Lists::Join(ClassOf<Owner>().fields, Lists::OffsetOf<T, Owner>(), {}));
        return info;
    }
}

// Reads JSON into a value of any type that FIELDS may list. Whatever fits is stored. The rest is reported in
// `problems`, or else in the log, and makes the result false. For all or nothing, read into a fresh value.
//
// - Names are matched exactly, or else ignoring letter case and underscores. Absent members keep their values.
// - Unknown members are a problem only when `problems` is given, because servers may send more than the client knows.
// - null empties strings, lists, optionals and references, and leaves other members as they are.
// - A number in a string fits a number, a whole number fits an integer, and 0 and 1 fit a bool.
// - An enumeration is a number or a name from NAMES. A record is an object, or an array in the order of its FIELDS.
bool ReadJson(void* value, const TypeInfo& type, const Json& json, std::vector<std::string>* problems = nullptr);

template <class T>
bool ReadJson(T& value, const Json& json, std::vector<std::string>* problems = nullptr)
{
    return ReadJson(&value, *TypeOf<T>(), json, problems);
}

// Writes a value as JSON. A float gets no more digits than it holds, and empty optional members are left out.
// A reference is written as its target's asset path ("@path"), else its place in its tree ("#path"), else its class.
Json WriteJson(const void* value, const TypeInfo& type);

template <class T, class Written = Json>
Written WriteJson(const T& value)
{
    return WriteJson(&value, *TypeOf<T>());
}

// Describes the first field in which two values differ, as in "points[3].x: 1.0 != 2.0". Returns an empty text when
// they are equal. Numbers are compared bit by bit, and references as WriteJson writes them.
std::string Difference(const void* a, const void* b, const TypeInfo& type);

template <class T>
std::string Difference(const T& a, const T& b)
{
    return Difference(&a, &b, *TypeOf<T>());
}

// Parses JSON text, which may contain comments. Throws std::runtime_error, with the line and the reason, when the text
// is malformed or nested too deeply. A number with a fraction, an exponent or more than 64 bits is kept as a string, so
// that money never passes through a double; ReadJson converts it.
Json ParseJson(std::string_view text);

// Reads a protobuf message into a record by the numbers in its FIELDS, and skips unknown fields. Returns false when the
// bytes are truncated or malformed; the record may then be partly filled.
bool ReadProtobuf(void* value, const TypeInfo& type, std::string_view bytes);

// Writes the record's numbered fields as a protobuf message. Zero values are left out.
std::string WriteProtobuf(const void* value, const TypeInfo& type);

// Returns the name of an enumerator, or an empty text when NAMES doesn't list the value.
template <class E>
std::string_view NameOf(E value)
{
    for (const EnumName& each : NamesOf(value))
        if (each.value == static_cast<int32_t>(value))
            return each.name;
    return {};
}

// Returns the enumerator that NAMES lists under exactly this name, or nothing.
template <class E>
std::optional<E> FromName(std::string_view name)
{
    for (const EnumName& each : NamesOf(E{}))
        if (each.name == name)
            return static_cast<E>(each.value);
    return {};
}
} // namespace engine

// Lists the members of a record, inside its class: `FIELDS(Reward, name, (3, count))`, where 3 is a protobuf number.
//
// A member is a bool, int32_t, int64_t, float, double, std::string, 32-bit enumeration, Ref, Child, another record, a
// class with Parse and ToString, or a std::vector, std::array or std::optional of those. A plain struct must list all
// its members, or it doesn't compile; put what must not be listed, such as a cache, in a private section. The list may
// be private, and may hold a Ref to a class that the header only forward-declares.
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
        [[maybe_unused]] constexpr bool isComponent = std::is_base_of_v<::engine::Component, Self>;           \
        static constexpr ::engine::Field own[] = {ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__){}};                  \
        static_assert(::engine::Lists::IsWhole<Self, std::size(own) - 1>(), "a member is missing in FIELDS"); \
        return {own, std::size(own) - 1};                                                                     \
    }

// Like FIELDS, for a component, or for a record whose base has a list. `Base` is the nearest base with a list, and its
// members come first. The listed members of a component are what templates set and what Instantiate copies.
// In a component a number is a nesting depth: in `m_objGroup, (1, m_btnOk)` the button lies inside the group.
//
// A component with FIELDS_OF also needs REGISTER. A component without fields of its own needs neither, unless files
// name its class.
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
        [[maybe_unused]] constexpr bool isComponent = std::is_base_of_v<::engine::Component, Self>;          \
        static_assert(isComponent == std::is_base_of_v<::engine::Component, FieldsBase>,                     \
                      "a component can't take its fields from a record");                                    \
        static constexpr ::engine::Field own[] = {ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__){}};                 \
        static_assert(::engine::Lists::IsWhole<Self, std::size(own)>(), "a member is missing in FIELDS_OF"); \
        static const auto all =                                                                              \
            ::engine::Lists::Join(::engine::Lists::Fields<FieldsBase>(),                                     \
                                  ::engine::Lists::OffsetOf<Self, FieldsBase>(), {own, std::size(own) - 1}); \
        return all;                                                                                          \
    }

// Lists the methods that can be called by name, inside a component that has FIELDS_OF. Each takes at most one argument.
// In `METHODS(Popup, OnClickPlus, (OnClickClose, m_close))` the pair binds a method to the event of that part; for a
// list of parts, the argument is the index. A method without a pair is bound to the widget of the same name, here
// `m_btnPlus`.
#define METHODS(C, ...)                                                                        \
    using MethodsOwner = C;                                                                    \
    template <class Self = C>                                                                  \
    static std::span<const ::engine::Method> methodList()                                      \
    {                                                                                          \
        static constexpr ::engine::Method own[] = {ENGINE_EACH(ENGINE_METHOD, __VA_ARGS__){}}; \
        return {own, std::size(own) - 1};                                                      \
    }

// Lists up to 300 enumerators, so that files, NameOf and FromName can use their names: `NAMES(State, None, Idle)`.
// Write it after the enumeration, outside of any class.
#define NAMES(E, ...)                                                                        \
    inline std::span<const ::engine::EnumName> NamesOf(E)                                    \
    {                                                                                        \
        using Self = E;                                                                      \
        static constexpr ::engine::EnumName own[] = {ENGINE_EACH(ENGINE_NAME, __VA_ARGS__)}; \
        return own;                                                                          \
    }

// Lets files name a component class. Write it once, in the source of every component that has FIELDS_OF; without it the
// linker misses `classInfo`. Template names may follow, as in `REGISTER(Popup, "P_Popup_canvas");`. When such a
// template is missing or empty, the engine makes one from the class's fields. See Template::Plain.
#define REGISTER(C, ...)                                                                                    \
    static_assert(std::is_same_v<::engine::Lists::Owner<C>::Type, C>, "its FIELDS_OF names another class"); \
    const ::engine::ClassInfo& C::classInfo()                                                               \
    {                                                                                                       \
        static const auto info = ::engine::Lists::Make<C>(#C, ::engine::Lists::Fields<C>(), {__VA_ARGS__}); \
        return info;                                                                                        \
    }                                                                                                       \
    static const bool ENGINE_JOIN(registered, __COUNTER__) =                                                \
        ::engine::Lists::Register(::engine::ClassOf<C>, #C, {__VA_ARGS__})

// The remaining macros are helpers. An entry of a list is a name, or a pair such as (3, m_ok).
#define ENGINE_FIELD(x) ENGINE_JOIN(ENGINE_FIELD_, ENGINE_IS_PAIR(x))(x)
#define ENGINE_FIELD_0(member) ENGINE_FIELD_ROW(0, member)
#define ENGINE_FIELD_1(pair) ENGINE_FIELD_ROW pair
#define ENGINE_FIELD_ROW(number, member)                                                                 \
    ::engine::Field{#member, number, offsetof(Self, member), ::engine::TypeOf<decltype(Self::member)>(), \
                    ::engine::Lists::CopyOf<isComponent, decltype(Self::member)>()},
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

// Expands to Row(x) for each of up to 300 entries. It takes eight entries per scan, so the preprocessor scans the text
// 39 times. One entry per scan would need 341 scans, which cost 20 ms for every class in every source that includes it.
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
