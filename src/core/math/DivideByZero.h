#pragma once
#include <stdexcept>

// Thrown when a Fixed64 or a Decimal is divided by zero.
struct DivideByZero : std::domain_error {
    DivideByZero() : std::domain_error("division by zero") {}
};
