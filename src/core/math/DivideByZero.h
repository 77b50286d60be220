#pragma once
#include <stdexcept>

// What dividing an exact number by zero throws.
struct DivideByZero : std::domain_error {
    DivideByZero() : std::domain_error("division by zero") {}
};
