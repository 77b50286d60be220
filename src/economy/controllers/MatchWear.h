#pragma once
#include <algorithm>
#include <cmath>

// The wear of a controller in one match, by its resilience R: (R^exponent * factor + base) * scale, but never below
// `least`. The numbers are those of the configuration.
struct MatchWear {
    double least = 0;
    double exponent = 0;
    double base = 0;
    double factor = 0;
    double scale = 0;

    // Returns a whole number. Halves round to even.
    double For(float resilience) const
    {
        const double power = std::nearbyint(std::pow(double{resilience}, exponent) * 1000) / 1000;
        const double wear = std::nearbyint((power * factor + base) * scale);
        return std::isfinite(wear) ? std::max(least, wear) : least;
    }
};
