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

// Calls to Java classes, from any thread. `JavaHost` defines what they answer.
namespace java {
struct Object; // the last handle releases it
using Value = std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, std::vector<std::string>,
                           std::vector<int32_t>, std::vector<float>, std::shared_ptr<Object>>; // monostate: null, void
using Arguments = std::vector<Value>;

struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
}; // class or member missing, or thrown

struct Object {
    Value Call(std::string_view method, Arguments arguments = {});
    Value Read(std::string_view field);
    void Write(std::string_view field, Value value);

private:
    friend struct engine::JavaHost;
    std::string m_type;
    std::map<std::string, Value, std::less<>> m_fields; // those that were written; the others are as the class has them
    std::function<Value(std::string_view method, Arguments)> m_proxy;
};

Value CallStatic(std::string_view type, std::string_view method, Arguments arguments = {});
Value ReadStatic(std::string_view type, std::string_view field);
bool HasClass(std::string_view type);
std::shared_ptr<Object> New(std::string_view type, Arguments arguments = {});
std::shared_ptr<Object> Proxy(std::string_view interface,
                              std::function<Value(std::string_view method, Arguments)> call);
std::shared_ptr<Object> CurrentActivity();
int32_t AttachThread();
void DetachThread(); // 0: attached

// As Java does it: what is too large becomes the nearest, no number 0.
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

// Numbers convert; null gives T{}. Any other kind throws.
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
