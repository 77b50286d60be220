#pragma once
#include "engine/base/Fields.h"

namespace Oru::Helpers {
// The two forms of JSON that the automation host reads. Both throw std::length_error beyond 100 levels of nesting.
struct JsonHelper {
    // No white space, and only ASCII. A floating-point number has at most 15 digits, and always a point or an exponent.
    static std::string Compact(const Json& value);

    // A space behind each comma and colon. Characters beyond ASCII stay as they are.
    static std::string Spaced(const Json& value);
};
} // namespace Oru::Helpers
