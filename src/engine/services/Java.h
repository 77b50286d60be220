#pragma once
#include <cmath>
#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace engine {
struct JavaHost;

// The bridge to the phone's Java classes, which may be used from any thread. No Java runs here: JavaHost defines the
// classes in C++.
// A call returns its direct result at once. What a class reports later arrives as a message to a scene object, in the
// next frame at the earliest: see JavaHost::Answer.
namespace java {
struct Object;

// An argument, a result or the value of a field. std::monostate stands for both null and void.
using Value = std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, std::vector<std::string>,
                           std::vector<int32_t>, std::vector<float>, std::shared_ptr<Object>>;
using Arguments = std::vector<Value>;

// Thrown to the caller when a class, a method or a field does not exist, or when the method itself throws.
// This is how a misspelt name or an absent SDK shows.
struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// An instance of a Java class. It lives as long as a shared_ptr holds it.
struct Object {
    // The overload is chosen by the types of the arguments. Numbers are not converted, and null fits all but numbers.
    Value Call(std::string_view method, Arguments arguments = {});

    // Both throw Error when the class has no such field.
    Value Read(std::string_view field);
    void Write(std::string_view field, Value value);

private:
    friend struct engine::JavaHost;

    std::string m_type;

    // Holds the fields that were read or written. The others still have the value that the class gives them.
    std::map<std::string, Value, std::less<>> m_fields;

    // Set only in an object that Proxy made.
    std::function<Value(std::string_view method, Arguments)> m_proxy;
};

// `type` is the full name of a class, such as "java.lang.Thread". All but HasClass throw Error when it is unknown.
Value CallStatic(std::string_view type, std::string_view method, Arguments arguments = {});
Value ReadStatic(std::string_view type, std::string_view field);
bool HasClass(std::string_view type);
std::shared_ptr<Object> New(std::string_view type, Arguments arguments = {});

// Makes an object that implements a Java interface by passing every method to `call`.
// Java may call it from any thread, so `call` should hand its work to the main thread with World::Post.
std::shared_ptr<Object> Proxy(std::string_view interface,
                              std::function<Value(std::string_view method, Arguments)> call);

// Returns the same object every time, and never null.
std::shared_ptr<Object> CurrentActivity();

// Attaches the calling thread to the Java machine, and returns 0 on success.
int32_t AttachThread();
void DetachThread();

// Converts a number as a cast in Java does: a floating-point value beyond an integer's range becomes the nearest
// limit, and NaN becomes 0.
template <class To, class From>
To ConvertNumber(From from)
{
    if constexpr (std::is_same_v<To, bool>) {
        return from != From{};
    } else if constexpr (std::is_integral_v<To> && std::is_floating_point_v<From>) {
        if (std::isnan(from))
            return 0;
        if (from >= static_cast<From>(std::numeric_limits<To>::max()))
            return std::numeric_limits<To>::max();
        if (from <= static_cast<From>(std::numeric_limits<To>::min()))
            return std::numeric_limits<To>::min();
        return static_cast<To>(from);
    } else {
        return static_cast<To>(from);
    }
}

// Returns the value as a T. Numbers are converted, and null gives T{}. Any other mismatch throws Error.
template <class T>
T As(const Value& value)
{
    return std::visit(
        [](const auto& held) -> T {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<Held, T>)
                return held;
            else if constexpr (std::is_same_v<Held, std::monostate>)
                return T{};
            else if constexpr (std::is_arithmetic_v<Held> && std::is_arithmetic_v<T>)
                return ConvertNumber<T>(held);
            else
                throw Error("a Java value is of another kind than its caller expects");
        },
        value);
}
} // namespace java
} // namespace engine
